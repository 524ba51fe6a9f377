import { Component, input } from '@angular/core';
import { ProgressLine } from '@common/connectivity-test/connectivity-test-display';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslatePipe } from '@ngx-translate/core';

/** What a test does right now. */
@Component({
  selector: 'app-connectivity-test-progress',
  imports: [LoadingSpinnerComponent, TranslatePipe],
  template: `
    <div class="progress" aria-live="polite">
      <app-loading-spinner size="xmedium" [showMessage]="false" />
      <div>
        <div class="name">{{ progress().label | translate }}</div>
        {{ progress().value }}
        @if (progress().ipAddress) {
          ({{ progress().ipAddress }})
        }
        @if (isLong()) {
          <div class="description-grayed">{{ 'connectivity-test.long-test-warning' | translate }}</div>
        }
      </div>
    </div>
  `,
  styleUrl: './connectivity-test-parts.scss',
})
export class ConnectivityTestProgressComponent {
  readonly progress = input.required<ProgressLine>();
  readonly isLong = input(false);
}
