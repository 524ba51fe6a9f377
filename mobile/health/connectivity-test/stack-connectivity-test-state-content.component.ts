import { Component, computed, input } from '@angular/core';
import {
  DeviceConnectivityTestDisplay,
  StackConnectivityTestDisplay,
} from '@common/connectivity-test/connectivity-test-display';
import { AppLocale } from '@common/core/app-locale';
import { ConnectivityResultSeverityEnum, testResultSeverities } from '@common/health/connectivity-result-severity';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { TranslatePipe } from '@ngx-translate/core';

import {
  DeviceConnectivityTestDetailsComponent,
  DeviceConnectivityTestStepsComponent,
  DeviceConnectivityTestSummaryResultComponent,
} from './device-test-parts.component';
import { ConnectivityTestProgressComponent } from './test-progress.component';

const { UNKNOWN, POOR, FAIR, GOOD } = ConnectivityResultSeverityEnum;

/** The progress and the result of a test with a stack. If all switches succeed, only the first one is displayed. */
@Component({
  selector: 'app-stack-connectivity-test-state-content',
  imports: [
    ConnectivityTestProgressComponent,
    DeviceConnectivityTestDetailsComponent,
    DeviceConnectivityTestStepsComponent,
    DeviceConnectivityTestSummaryResultComponent,
    SectionSeparatorComponent,
    TranslatePipe,
  ],
  template: `
    @let stack = display();
    @if (stack.progress; as progress) {
      <app-connectivity-test-progress
        [progress]="stack.isTargetIpAddressCommon ? progress : { label: progress.label, value: progress.value }"
        [isLong]="stack.showLongTestWarning"
      />
      @for (member of stack.memberDisplayList; track member.test.deviceId) {
        @if (member.inProgress ? member.reachability || member.pathAnalysis : member.summary.length) {
          <h3 class="member">{{ getTitle(member) }}</h3>
        }
        @if (member.inProgress) {
          <app-device-connectivity-test-steps [display]="member" />
        } @else {
          <app-device-connectivity-test-summary-result [display]="member" />
        }
      }
    }
    @if (!stack.inProgress) {
      <h2>{{ 'connectivity-test.test-results' | translate }}</h2>
      @for (group of groups(); track group.severity) {
        @if (group.members[0].verdict; as verdict) {
          <div class="verdict {{ severities[group.severity].severityClass }}">
            <i aria-hidden="true" [class]="verdict.icon"></i>{{ verdict.text | translate }}
          </div>
        }
        @for (member of group.members; track member.test.deviceId) {
          <app-device-connectivity-test-summary-result [display]="member">
            @if (!areAllGood()) {
              <h3 class="member">{{ member.deviceDisplayName }}</h3>
            }
          </app-device-connectivity-test-summary-result>
        }
      }
    }
    @if (stack.hasMoreDetails) {
      <app-section-separator text="connectivity-test.more-details" [isMoreOptionsExpanded]="false">
        @for (member of stack.memberDisplayList; track member.test.deviceId) {
          @if (member.hasMoreDetails) {
            <h2>{{ member.deviceDisplayName }}</h2>
            <app-device-connectivity-test-details [display]="member" />
          }
        }
      </app-section-separator>
    }
  `,
  styleUrl: './connectivity-test-parts.scss',
})
export class StackConnectivityTestStateContentComponent {
  readonly display = input.required<StackConnectivityTestDisplay>();

  protected readonly severities = testResultSeverities;
  protected readonly areAllGood = computed(() =>
    this.display().memberDisplayList.every(({ verdict }) => verdict?.severity === GOOD),
  );
  /** The members, grouped by result, the worst first. */
  protected readonly groups = computed(() => {
    const { memberDisplayList } = this.display();
    const shown = this.areAllGood() ? memberDisplayList.slice(0, 1) : memberDisplayList;
    return [UNKNOWN, POOR, FAIR, GOOD]
      .map(severity => ({
        severity,
        members: shown.filter(({ verdict }) => (verdict?.severity ?? UNKNOWN) === severity),
      }))
      .filter(({ members }) => members.length);
  });

  /** The name of a switch, with the tested address if the switches test different ones. */
  protected getTitle({ deviceDisplayName: name, progress }: DeviceConnectivityTestDisplay) {
    const address = this.display().isTargetIpAddressCommon ? undefined : progress?.ipAddress;
    return address ? AppLocale.inBrackets(address, { before: name }) : name;
  }
}
