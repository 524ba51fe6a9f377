import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Shows the hours that continue from the previous day, if there are any. Example: if a network is active on Monday from
 * 22:00 to 2:00, its hours from 0:00 to 2:00 are shown on Tuesday.
 */
@Component({
  selector: 'app-carried-hours',
  imports: [TranslatePipe],
  template: `
    @if (hours(); as carryTimeRange) {
      <p class="carried">
        <i aria-hidden="true" class="qv-info-circled"></i
        >{{ 'network-schedule.variable-hours.day-details.text-carry-time-range' | translate: { carryTimeRange } }}
      </p>
    }
  `,
  styleUrl: './schedule-editors.scss',
})
export class CarriedHoursComponent {
  readonly hours = input<string>();
}
