import { moment } from '@common/core/dates';
import { TranslateService } from '@ngx-translate/core';

import type { ActiveSchedule, ActiveSimpleSchedule } from './active-schedule';
import { SimpleScheduleFormatter } from './simple-schedule-formatter';
import { WeeklyScheduleFormatter } from './weekly-schedule-formatter';

export class ScheduleFormatter {
  private readonly formatter: SimpleScheduleFormatter | WeeklyScheduleFormatter;

  constructor(
    private readonly translateService: TranslateService,
    private readonly activeSchedule: ActiveSchedule | ActiveSimpleSchedule,
  ) {
    this.formatter =
      'activeTimeRange' in activeSchedule
        ? new SimpleScheduleFormatter(translateService, activeSchedule)
        : new WeeklyScheduleFormatter(translateService, activeSchedule);
  }

  /** Returns a text such as "Active until tomorrow at 9:00 AM". */
  getScheduleStateDescription(): string {
    const scheduleState: string = this.translateService.instant(this.activeSchedule.scheduleState.getStr());
    const change = this.activeSchedule.nextStateChangeDateTime;
    if (!change) return scheduleState;
    const scheduleChange = moment(change.valueOf()).calendar();
    return this.translateService.instant('schedules.details.label-status-description', {
      scheduleState,
      scheduleChange,
    });
  }

  getScheduleActiveHours() {
    return this.formatter.getScheduleActiveHours();
  }

  getScheduledDaysStr() {
    return this.activeSchedule
      .getScheduledDays()
      .map(day => day.getAbbreviation())
      .join(' ');
  }
}
