import { Component, input, output } from '@angular/core';
import type { DayEnum } from '@common/core/day-enum';

export interface ScheduleDay {
  day: DayEnum;
  /** The formatted hours of the day. */
  hours: string;
}

/** The days of a weekly schedule. A tap opens the hours of the day, even if the schedule is read-only. */
@Component({
  selector: 'app-schedule-days',
  template: `
    @for (row of days(); track row.day) {
      <button
        type="button"
        class="link-row"
        [attr.data-testid]="'schedule-day-' + row.day.id"
        (click)="selectedDayChange.emit(row.day)"
      >
        <div class="day">
          <span class="text-bold">{{ row.day.getStr() }}</span>
          <span class="hours description-grayed">
            @for (period of row.hours.split(', '); track $index) {
              <span class="period">{{ period }}{{ $last ? '' : ',' }}</span
              >{{ ' ' }}
            }
          </span>
        </div>
        <i aria-hidden="true" class="qv-carat-right"></i>
      </button>
    }
  `,
  styleUrl: './schedule-editors.scss',
})
export class ScheduleDaysComponent {
  readonly days = input<ScheduleDay[]>([]);

  readonly selectedDayChange = output<DayEnum>();
}
