import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { EMPTY_VALUE } from '@common/core/empty-value';
import { TranslateService } from '@ngx-translate/core';

import type { ActiveHours, ActiveSchedule } from './active-schedule';
import { ScheduleOperatingHoursEnum } from './schedule-operating-hours-enum';
import { ScheduleTimeRange } from './schedule-time-range';
import { ScheduleTypeEnum } from './schedule-type-enum';

export class WeeklyScheduleFormatter {
  constructor(
    private readonly translateService: TranslateService,
    readonly schedule: ActiveSchedule,
  ) {}

  getScheduleActiveHours(): string {
    return this.schedule.getScheduledDays().length
      ? this.translateService.instant(ScheduleTypeEnum.WEEK.getLabel())
      : EMPTY_VALUE;
  }

  /**
   * Formats the hours of one day, including the hours that continue from the previous day. Hours after midnight are
   * displayed on the next day. Returns `inactive` if there are no hours.
   */
  static getFormattedTimeRange(translateService: TranslateService, range: ActiveHours, inactive = EMPTY_VALUE): string {
    const { operatingHoursEnum, startTime, endTime, carryEndTime } = range;
    const carried = this.getFormattedCarryTimeRange(range);

    if (operatingHoursEnum.shown === ScheduleOperatingHoursEnum.ACTIVE_ALL_DAY)
      return translateService.instant('network-overview.schedule.text-all-day');
    if (operatingHoursEnum !== ScheduleOperatingHoursEnum.ACTIVE_BETWEEN_HOURS) return carried ?? inactive;
    const end = range.scheduleEndsNextDay ? ScheduleTimeRange.DAY_END_TIME : endTime;
    if (carryEndTime && startTime && startTime <= carryEndTime) {
      const runsLonger = !range.scheduleEndsNextDay && !!endTime && endTime < carryEndTime;
      return runsLonger ? carried! : DateTimeFormatter.getTimeRange(ScheduleTimeRange.DAY_START_TIME, end);
    }
    return [carried, DateTimeFormatter.getTimeRange(startTime, end)].filter(Boolean).join(', ');
  }

  /** Formats the hours that continue from the previous day, unless they end at midnight. */
  static getFormattedCarryTimeRange({ carryEndTime }: ActiveHours) {
    const midnight = ScheduleTimeRange.DAY_START_TIME!;
    return carryEndTime && carryEndTime > midnight ? DateTimeFormatter.getTimeRange(midnight, carryEndTime) : undefined;
  }
}
