import { Component, input } from '@angular/core';
import { DeviceConnectivityTestDisplay } from '@common/connectivity-test/connectivity-test-display';
import { TranslatePipe } from '@ngx-translate/core';

import { TracerouteResultComponent } from './traceroute-result.component';

/** A summary of the result of a connectivity test, with one line for each finding. */
@Component({
  selector: 'app-device-connectivity-test-summary-result',
  imports: [TranslatePipe],
  template: `
    @if (display().summary.length) {
      <ng-content />
      @for (line of display().summary; track $index) {
        <div class="line">
          <span><i aria-hidden="true" [class]="line.severity.getIconClassWithColor()"></i></span>
          <div>
            <div class="name">{{ line.label | translate }}</div>
            <div class="description-grayed">{{ line.value }}</div>
          </div>
        </div>
      }
    }
  `,
  styleUrl: './connectivity-test-parts.scss',
})
export class DeviceConnectivityTestSummaryResultComponent {
  readonly display = input.required<DeviceConnectivityTestDisplay>();
}

/** The details of a connectivity test: its round-trip times and its route. */
@Component({
  selector: 'app-device-connectivity-test-details',
  imports: [TracerouteResultComponent, TranslatePipe],
  template: `
    @let one = display();
    @if (one.roundtrips.length) {
      <h3 class="member">{{ 'connectivity-test.roundtrip-time-title' | translate }}</h3>
      <div class="roundtrips">
        @for (line of one.roundtrips; track line.label) {
          <div>
            <div class="description-grayed">{{ line.label | translate }}</div>
            {{ line.value }}
          </div>
        }
      </div>
    }
    @if (one.test.traceroute; as traceroute) {
      <h3 class="member">{{ 'connectivity-test.path-analysis-title' | translate }}</h3>
      <div class="step description-grayed">{{ 'connectivity-test.average-time-sub-title' | translate }}</div>
      <lib-traceroute-result [tracerouteTest]="traceroute" />
    }
  `,
  styleUrl: './connectivity-test-parts.scss',
})
export class DeviceConnectivityTestDetailsComponent {
  readonly display = input.required<DeviceConnectivityTestDisplay>();
}

/** The steps of a running connectivity test, and their status. */
@Component({
  selector: 'app-device-connectivity-test-steps',
  imports: [TranslatePipe],
  template: `
    @for (line of [display().reachability, display().pathAnalysis]; track $index) {
      @if (line) {
        <div class="step">
          {{ line.label | translate }}
          <b class="connectivity-result-{{ line.severity?.getApiId() }}">{{ line.state | translate }}</b>
          <div class="description-grayed">{{ line.description ?? '' | translate }}</div>
        </div>
      }
    }
  `,
  styleUrl: './connectivity-test-parts.scss',
})
export class DeviceConnectivityTestStepsComponent {
  readonly display = input.required<DeviceConnectivityTestDisplay>();
}
