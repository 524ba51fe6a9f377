import { Component, input, output } from '@angular/core';

import { PAGE_PARTS } from '../blocks/page-parts';
import type { DomainWizardPageBase } from './domain-wizard-page-base';

/** The layout of a wizard step: its content, and the buttons to continue or cancel below. */
@Component({
  selector: 'app-domain-wizard-step',
  imports: [PAGE_PARTS],
  host: { style: 'display: contents' },
  template: `
    @let step = page();
    <header [id]="name() + '-page-header'" [attr.data-testid]="name() + '-page-header'">
      <app-header [headerOptions]="step.headerOptions" />
    </header>
    <ion-content [id]="name() + '-page-content'" [attr.data-testid]="name() + '-page-content'">
      @if (step.isReady) {
        <ng-content />
      } @else {
        <app-pending-state [loadState]="step.loadState" />
      }
    </ion-content>
    @if (step.isReady && !step.isLoading) {
      <footer class="ion-padding-horizontal">
        <app-button-square
          type="primary"
          [id]="name() + '-button-next'"
          [attr.data-testid]="name() + '-button-next'"
          [title]="next()"
          [disabled]="!canContinue()"
          [ignoresDoubleTap]="true"
          (buttonClick)="continueClick.emit()"
        />
        <app-button-square
          [id]="name() + '-button-cancel'"
          [attr.data-testid]="name() + '-button-cancel'"
          [title]="step.cancelLabel"
          (buttonClick)="step.cancel()"
        />
      </footer>
    }
  `,
})
export class WizardStepComponent {
  readonly name = input.required<string>();
  readonly page = input.required<DomainWizardPageBase>();
  readonly next = input('global-common.continue');
  readonly canContinue = input(false);

  readonly continueClick = output();
}
