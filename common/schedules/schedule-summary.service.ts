import { inject, Injectable } from '@angular/core';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { DayEnum } from '@common/core/day-enum';
import { TranslateService } from '@ngx-translate/core';

import type { ActiveHours } from './active-schedule';
import type { Schedule } from './schedule';
import { ScheduleStateEnum } from './schedule-state-enum';
import { ScheduleTypeEnum } from './schedule-type-enum';
import type { SimpleSchedule } from './simple-schedule';
import { WeeklyScheduleFormatter } from './weekly-schedule-formatter';

const TEXTS = 'schedule-summary-component';

/** Tells in a few words when a schedule is active. It holds the texts of the schedule that it was given last. */
@Injectable({ providedIn: 'root' })
export class ScheduleSummaryService {
  private readonly translateService = inject(TranslateService);
  private daysText = '';
  private timeText = '';

  initSchedule({ activeSchedule, simpleSchedule }: Pick<Schedule, 'activeSchedule' | 'simpleSchedule'>) {
    this.daysText = '';
    this.timeText = '';
    if (activeSchedule.shown === ScheduleTypeEnum.NONE) this.daysText = this.translate('text-always-available');
    if (activeSchedule === ScheduleTypeEnum.WEEK) this.daysText = this.translate('text-variable-schedule');
    if (activeSchedule === ScheduleTypeEnum.SIMPLE && simpleSchedule) this.describe(simpleSchedule);
  }

  getDaysText() {
    return this.daysText;
  }

  getTimeText() {
    return this.timeText;
  }

  getScheduleSummaryScheduleStr() {
    return `${this.daysText} ${this.timeText}`;
  }

  /** The hours of one day of the week. */
  getFormattedVariableTimeRange(range: ActiveHours): string {
    return WeeklyScheduleFormatter.getFormattedTimeRange(this.translateService, range, this.translateService.instant(ScheduleStateEnum.INACTIVE.getStr()));
  }

  getFormattedCarryTimeRange(range: ActiveHours) {
    return WeeklyScheduleFormatter.getFormattedCarryTimeRange(range);
  }

  private describe(schedule: SimpleSchedule) {
    if (schedule.isEnabledAllWeek24Hours()) {
      this.daysText = this.translate('text-always-available');
      return;
    }
    this.daysText = this.getDays(schedule);
    const { activeTimeRange: range } = schedule;
    if (range.isActiveAllDay()) {
      this.timeText = `- ${this.translate('text-all-day')}`;
      return;
    }
    this.timeText = `${DateTimeFormatter.getFormattedTimeFromDate(range.startTime)} - ${DateTimeFormatter.getFormattedTimeFromDate(range.endTime)}`;
    if (range.scheduleEndsNextDay) this.timeText += ` ${this.translate('text-next-day')}`;
  }

  private getDays(schedule: SimpleSchedule) {
    const { scheduledDays } = schedule;
    if (scheduledDays.length === DayEnum.members.length) return this.translate('text-everyday');
    if (schedule.isEnabledAllWeekDaysOnly()) return this.translate('text-weekdays');
    if (schedule.isEnabledAllWeekendDaysOnly()) return this.translate('text-weekends');
    if (scheduledDays.length === 1) return scheduledDays[0].getStr();
    return scheduledDays.map(day => `${day.getAbbreviation()} `).join('');
  }

  private translate(text: string): string {
    return this.translateService.instant(`${TEXTS}.${text}`);
  }
}
