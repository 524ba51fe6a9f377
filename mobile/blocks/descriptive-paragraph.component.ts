import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-descriptive-paragraph',
  imports: [TranslatePipe],
  template: `
    <div class="plain-row">
      @if (iconName()) {
        <i aria-hidden="true" [class]="iconName()"></i>
      }
      <div>
        @if (label()) {
          <div>{{ label()! | translate }}</div>
        }
        @if (descriptiveLabel()) {
          <p class="description-grayed">{{ descriptiveLabel()! | translate }}</p>
        }
        @for (line of descriptiveLabelArray(); track $index) {
          <p class="description-grayed">{{ line | translate }}</p>
        }
        @if (descriptiveEmphasisLabel()) {
          <p class="description-grayed">
            <em>{{ descriptiveEmphasisLabel()! | translate }}</em>
          </p>
        }
      </div>
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 0;
    }
  `,
})
export class DescriptiveParagraphComponent {
  readonly iconName = input<string>();
  readonly label = input<string>();
  readonly descriptiveLabel = input<string>();
  readonly descriptiveLabelArray = input<string[]>();
  readonly descriptiveEmphasisLabel = input<string>();
}
