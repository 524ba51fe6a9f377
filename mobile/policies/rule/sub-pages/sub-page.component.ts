import { Component, input } from '@angular/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';

/** The layout of the pages that edit a list of a rule. */
@Component({
  selector: 'app-policy-sub-page',
  imports: [PAGE_PARTS],
  host: { '[attr.title]': 'null', style: 'display: contents' },
  template: `
    <header><app-header [headerOptions]="{ headerTitleKey: title(), backButtonDefaultHref: backTo() }" /></header>
    <ion-content>
      @if (description(); as text) {
        <p class="ion-padding-horizontal ion-padding-top">{{ text | translate }}</p>
      }
      <ng-content />
    </ion-content>
  `,
})
export class PolicySubPageComponent {
  readonly title = input.required<string>();
  readonly description = input('');
  readonly backTo = input('');
}
