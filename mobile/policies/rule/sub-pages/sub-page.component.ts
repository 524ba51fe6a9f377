import { Component, input } from '@angular/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';

/** The frame of a page that edits a list of the rule. */
@Component({
  selector: 'app-policy-sub-page',
  imports: [PAGE_PARTS],
  host: { style: 'display: contents' },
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
