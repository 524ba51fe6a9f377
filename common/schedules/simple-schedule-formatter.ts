import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { TranslateService } from '@ngx-translate/core';

import type { ActiveSimpleSchedule } from './active-schedule';

export class SimpleScheduleFormatter {
  constructor(
    private readonly translateService: TranslateService,
    readonly schedule: ActiveSimpleSchedule,
  ) {}

  getScheduleActiveHours(): string {
    const range = this.schedule.activeTimeRange;
    if (range.isActiveAllDay()) return this.translateService.instant('schedules.details.label-active-all-day');
    return this.translateService.instant(
      range.scheduleEndsNextDay
        ? 'schedules.details.label-active-hours-next-day'
        : 'schedules.details.label-active-hours',
      {
        startTime: DateTimeFormatter.getFormattedTimeFromDate(range.startTime),
        endTime: DateTimeFormatter.getFormattedTimeFromDate(range.endTime),
      },
    );
  }
}
