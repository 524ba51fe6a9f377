import { Component, computed, input } from '@angular/core';
import { ProgressLine } from '@common/connectivity-test/connectivity-test-display';
import { AppLocale } from '@common/core/app-locale';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslatePipe } from '@ngx-translate/core';

/** The current step of a running connectivity test. */
@Component({
  selector: 'app-connectivity-test-progress',
  imports: [LoadingSpinnerComponent, TranslatePipe],
  template: `
    <div class="progress" aria-live="polite">
      <app-loading-spinner size="xmedium" [showMessage]="false" />
      <div>
        <div class="name">{{ progress().label | translate }}</div>
        {{ target() }}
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

  /** The tested host, with the address that its name resolves to: "example.com (192.0.2.1)". */
  protected readonly target = computed(() => {
    const { value = '', ipAddress } = this.progress();
    return ipAddress ? AppLocale.inBrackets(ipAddress, { before: value }) : value;
  });
}
