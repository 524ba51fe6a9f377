import { Component, input } from '@angular/core';
import { CollapsibleHelpComponent, HelpLinkPage } from '@mobile/blocks/collapsible-help.component';

import { PAGE_PARTS } from '../blocks/page-parts';

export const LIGHTS = '/help/help-lights';
export const APP_PERMISSIONS: HelpLinkPage[] = [{ id: 0, route: '/help/help-app-permissions' }];

/** Displays a help text, which consists of sections. Projected content appears below the first section. */
@Component({
  selector: 'app-help-frame',
  imports: [PAGE_PARTS, CollapsibleHelpComponent],
  template: `
    <header><app-header [headerOptions]="{ backButtonDefaultHref: '/' }" /></header>
    <ion-content>
      <app-collapsible-help
        [textKey]="textKey() || name()"
        [idPrefix]="name()"
        [initialIndexSection]="initialIndexSection()"
        [hiddenSections]="hiddenSections()"
        [linkPages]="linkPages()"
      >
        <ng-template let-index>
          @if (index === 0) {
            <ng-content />
          }
        </ng-template>
      </app-collapsible-help>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class HelpFrameComponent {
  /** The prefix of the link ids. Also the translation key of the help entry, unless `textKey` is set. */
  readonly name = input.required<string>();
  readonly textKey = input('');
  readonly initialIndexSection = input<number>();
  readonly hiddenSections = input<number[]>([]);
  readonly linkPages = input<HelpLinkPage[]>([]);
}
