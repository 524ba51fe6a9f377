import { Component, input, output } from '@angular/core';
import { LoadState } from '@mobile/shell/screen-visibility';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The layout of each step of creating a policy. */
@Component({
  selector: 'app-policy-create-step',
  imports: [PAGE_PARTS],
  host: { '[attr.title]': 'null', style: 'display: contents' },
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'policies.create.title',
          backButtonDefaultHref: backTo(),
          hideBackButton: !backTo(),
        }"
      />
    </header>
    <ion-content>
      @if (isReady()) {
        <h1 class="lead">{{ title() | translate }}</h1>
        @if (description(); as text) {
          <p class="under-heading">{{ text | translate }}</p>
        }
        <ng-content />
      } @else {
        <app-pending-state [loadState]="loadState()" />
      }
    </ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        [title]="nextText()"
        [disabled]="!canContinue()"
        [ignoresDoubleTap]="true"
        (buttonClick)="next.emit()"
      />
      <app-button-square title="policies.create.button-cancel" (buttonClick)="cancelled.emit()" />
    </footer>
  `,
})
export class PolicyCreateStepComponent {
  readonly title = input.required<string>();
  readonly description = input('');
  readonly nextText = input('global-common.continue');
  /** The URL for the back button. Without a URL, the button is hidden. */
  readonly backTo = input('');
  readonly isReady = input(false);
  readonly loadState = input<LoadState>();
  readonly canContinue = input(true);

  readonly next = output();
  readonly cancelled = output();
}
