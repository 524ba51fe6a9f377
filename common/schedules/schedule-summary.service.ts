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

/**
 * Describes in a few words when a schedule is active. Stores the texts of the schedule last passed to `initSchedule`.
 */
@Injectable({ providedIn: 'root' })
export class ScheduleSummaryService {
  private readonly translateService = inject(TranslateService);
  private daysText = '';
  private timeText = '';
  private rowText = '';

  initSchedule({ activeSchedule, simpleSchedule }: Pick<Schedule, 'activeSchedule' | 'simpleSchedule'>) {
    this.daysText = '';
    this.timeText = '';
    if (activeSchedule.shown === ScheduleTypeEnum.NONE) this.daysText = this.translate('text-always-available');
    if (activeSchedule === ScheduleTypeEnum.WEEK) this.daysText = this.translate('text-variable-schedule');
    this.rowText = this.daysText;
    if (activeSchedule === ScheduleTypeEnum.SIMPLE && simpleSchedule) this.describe(simpleSchedule);
  }

  getDaysText() {
    return this.daysText;
  }

  getTimeText() {
    return this.timeText;
  }

  /** Returns the text for a link to the schedule, such as "Mon. Wed. Fri... 9:00 AM - 5:00 PM". */
  getScheduleSummaryScheduleStr() {
    return this.rowText;
  }

  /** Formats the hours of one day of a weekly schedule. */
  getFormattedVariableTimeRange(range: ActiveHours): string {
    return WeeklyScheduleFormatter.getFormattedTimeRange(
      this.translateService,
      range,
      this.translateService.instant(ScheduleStateEnum.INACTIVE.getStr()),
    );
  }

  getFormattedCarryTimeRange(range: ActiveHours) {
    return WeeklyScheduleFormatter.getFormattedCarryTimeRange(range);
  }

  private describe(schedule: SimpleSchedule) {
    if (schedule.isEnabledAllWeek24Hours()) {
      this.daysText = this.rowText = this.translate('text-always-available');
      return;
    }
    const { activeTimeRange: range, scheduledDays: days } = schedule;
    const nameOfDays = this.getNameOfDays(schedule);
    this.daysText = nameOfDays ?? days.map(day => `${day.getAbbreviation()} `).join('');
    this.rowText = nameOfDays ?? (days.length < 3 ? days.map(day => day.getStr()).join(' ') : abbreviate(days));
    if (range.isActiveAllDay()) {
      this.timeText = `- ${this.translate('text-all-day')}`;
      return;
    }
    this.timeText = DateTimeFormatter.getTimeRange(range.startTime, range.endTime);
    if (range.scheduleEndsNextDay) this.timeText += ` ${this.translate('text-next-day')}`;
    this.rowText += ` ${this.timeText}`;
  }

  private getNameOfDays(schedule: SimpleSchedule) {
    const { scheduledDays } = schedule;
    if (scheduledDays.length === DayEnum.members.length) return this.translate('text-everyday');
    if (schedule.isEnabledAllWeekDaysOnly()) return this.translate('text-weekdays');
    if (schedule.isEnabledAllWeekendDaysOnly()) return this.translate('text-weekends');
    return scheduledDays.length === 1 ? scheduledDays[0].getStr() : undefined;
  }

  private translate(text: string): string {
    return this.translateService.instant(`${TEXTS}.${text}`);
  }
}

/** Returns "Mon. Wed. Fri...", or "周一 周三 周五" in scripts that don't abbreviate words with a full stop. */
function abbreviate(days: readonly DayEnum[]) {
  const names = days.map(day => day.getAbbreviation());
  return /\p{Script=Latin}/u.test(names[0])
    ? `${names.map(name => name.replace(/\.?$/, '.')).join(' ')}..`
    : names.join(' ');
}
