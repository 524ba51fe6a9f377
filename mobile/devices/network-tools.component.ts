import { Component, input } from '@angular/core';
import { LinkItem, LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';

@Component({
  selector: 'app-network-tools',
  imports: [LinkItemBlockComponent, SectionSeparatorComponent],
  template: `
    @if (toolLinkItems().length) {
      <app-section-separator text="device-details.network-tools.title" [isMoreOptionsExpanded]="false">
        @for (link of toolLinkItems(); track link.testId) {
          <app-link-item-block
            [iconName]="link.icon"
            [label]="link.label"
            [testId]="link.testId"
            [anchorProps]="link.anchorProps"
          />
        }
      </app-section-separator>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:has(app-section-separator)) {
      border-top: var(--band-height, 8px) solid var(--qv-band);
    }
  `,
})
export class NetworkToolsComponent {
  readonly toolLinkItems = input.required<LinkItem[]>();
}
