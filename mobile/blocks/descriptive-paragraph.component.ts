import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-descriptive-paragraph',
  imports: [IonItem, IonLabel, TranslatePipe],
  template: `
    <ion-item lines="none">
      @if (iconName()) {
        <i slot="start" aria-hidden="true" [class]="iconName()"></i>
      }
      <ion-label>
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
          <p class="description-grayed"><em>{{ descriptiveEmphasisLabel()! | translate }}</em></p>
        }
      </ion-label>
    </ion-item>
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
