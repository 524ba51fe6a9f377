import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Tells of the hours that run over from the day before, if there are any. */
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
