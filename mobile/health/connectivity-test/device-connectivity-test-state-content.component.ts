import { Component, input } from '@angular/core';
import { DeviceConnectivityTestDisplay } from '@common/connectivity-test/connectivity-test-display';
import { testResultSeverities } from '@common/health/connectivity-result-severity';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { TranslatePipe } from '@ngx-translate/core';

import {
  DeviceConnectivityTestDetailsComponent,
  DeviceConnectivityTestStepsComponent,
  DeviceConnectivityTestSummaryResultComponent,
} from './device-test-parts.component';
import { ConnectivityTestProgressComponent } from './test-progress.component';

/** The progress and the result of a test with one device. */
@Component({
  selector: 'app-device-connectivity-test-state-content',
  imports: [
    ConnectivityTestProgressComponent,
    DeviceConnectivityTestDetailsComponent,
    DeviceConnectivityTestStepsComponent,
    DeviceConnectivityTestSummaryResultComponent,
    SectionSeparatorComponent,
    TranslatePipe,
  ],
  template: `
    @let one = display();
    @if (one.progress; as progress) {
      <app-connectivity-test-progress [progress]="progress" [isLong]="!!one.pathAnalysis" />
      <app-device-connectivity-test-steps [display]="one" />
    }
    @if (!one.inProgress) {
      <h2>{{ 'connectivity-test.test-results' | translate }}</h2>
      @if (one.verdict; as verdict) {
        <div class="verdict {{ severities[verdict.severity].severityClass }}">
          <i aria-hidden="true" [class]="verdict.icon"></i>{{ verdict.text | translate }}
        </div>
      }
      <app-device-connectivity-test-summary-result [display]="one" />
    }
    @if (one.hasMoreDetails) {
      <app-section-separator text="connectivity-test.more-details" [isMoreOptionsExpanded]="false"
        ><app-device-connectivity-test-details [display]="one"
      /></app-section-separator>
    }
  `,
  styleUrl: './connectivity-test-parts.scss',
})
export class DeviceConnectivityTestStateContentComponent {
  readonly display = input.required<DeviceConnectivityTestDisplay>();

  protected readonly severities = testResultSeverities;
}
