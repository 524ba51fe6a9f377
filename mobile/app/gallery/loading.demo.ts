import { Component, inject } from '@angular/core';
import { AnimatedDotsComponent } from '@common/blocks/animated-dots.component';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { PendingStateComponent } from '@mobile/blocks/pending-state.component';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';

@Component({
  selector: 'app-loading-demo',
  imports: [AnimatedDotsComponent, ButtonSquareComponent, LoadingSpinnerComponent, PendingStateComponent],
  host: { class: 'ion-padding-horizontal', style: 'display: block' },
  template: `
    <div style="display: flex; flex-wrap: wrap; align-items: end; gap: 16px">
      @for (size of ['xxsmall', 'xsmall', 'small', 'xmedium', 'medium', 'large', 'xlarge']; track size) {
        <app-loading-spinner [size]="size" [showMessage]="false" />
      }
      <app-loading-spinner />
      <div style="padding: 12px; background: #17473f">
        <app-loading-spinner format="contrast" [showMessage]="false" />
      </div>
      <lib-animated-dots />
    </div>
    <div style="height: 24rem"><app-pending-state [loadState]="failed" /></div>
    <app-button-square
      title="Cover the screen for two seconds"
      (buttonClick)="spinner.present('global-common.loading', 2000)"
    />
  `,
})
export default class LoadingDemo {
  protected readonly spinner = inject(LoadingSpinnerService);
  protected readonly failed = { hasFailed: true, isPolled: true, retry: () => undefined };
}
