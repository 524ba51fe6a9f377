import { DayEnum } from '@common/core/day-enum';

import type { ActiveSimpleSchedule } from './active-schedule';
import { ScheduleBase, ScheduleStateReply, toDays } from './schedule-base';
import { ScheduleStateEnum } from './schedule-state-enum';
import { ScheduleTimeRange, TimeRangeReply } from './schedule-time-range';

export interface SimpleScheduleReply {
  activeDays?: string[];
  activeTimeRange?: TimeRangeReply;
  state?: ScheduleStateReply;
}

const WEEKEND = [DayEnum.SATURDAY, DayEnum.SUNDAY];
const WORKING_DAYS = DayEnum.members.filter(day => !WEEKEND.includes(day));

/** A schedule with the same hours on all its days. */
export class SimpleSchedule extends ScheduleBase implements ActiveSimpleSchedule {
  readonly scheduleState: ScheduleStateEnum;
  /** The selected days as received from the service. Empty if the user has never selected any days. */
  readonly activeDays: DayEnum[];
  readonly activeTimeRange: ScheduleTimeRange;
  private days: DayEnum[];

  constructor(
    reply?: SimpleScheduleReply | null,
    readonly useLegacyTimeRange = false,
  ) {
    super(reply?.state);
    const range = reply?.activeTimeRange;
    this.activeDays = toDays(reply?.activeDays);
    this.days = useLegacyTimeRange && !reply?.activeDays?.length ? WORKING_DAYS : this.activeDays;
    // in the legacy format, a simple schedule is limited to the given hours if `enabled` is true, otherwise it is
    // active all day
    this.activeTimeRange = new ScheduleTimeRange(
      useLegacyTimeRange && range ? { ...range, activeAllDay: !range.enabled } : range,
      useLegacyTimeRange,
    );
    const isActive = this.nextStateChangeDay ? reply?.state?.active : this.isEnabledAllWeek24Hours();
    this.scheduleState = isActive ? ScheduleStateEnum.ACTIVE : ScheduleStateEnum.INACTIVE;
  }

  static getDefaultAllWeek24HoursSchedule() {
    return new SimpleSchedule({ activeDays: DayEnum.members.map(({ id }) => String(id)) }, true);
  }

  get scheduledDays(): DayEnum[] {
    return this.days;
  }

  set scheduledDays(days: readonly DayEnum[]) {
    this.days = days.toSorted((a, b) => a.compareTo(b));
  }

  getScheduledDays() {
    return this.days;
  }

  getWeekDays() {
    return WORKING_DAYS;
  }

  getWeekendDays() {
    return WEEKEND;
  }

  isEnabledAllWeek24Hours() {
    return this.activeTimeRange.isActiveAllDay() && this.days.length === DayEnum.members.length;
  }

  isScheduleEffective() {
    return !this.isEnabledAllWeek24Hours();
  }

  isEnabledAllWeekDaysOnly() {
    return isSame(this.days, WORKING_DAYS);
  }

  isEnabledAllWeekendDaysOnly() {
    return isSame(this.days, WEEKEND);
  }

  prepareData() {
    return { activeDays: this.days.map(day => day.getApiId()), activeTimeRange: this.prepareTimeRange() };
  }

  private prepareTimeRange(): TimeRangeReply {
    const range = this.activeTimeRange.prepareData();
    if (!this.useLegacyTimeRange) return range;
    const { activeAllDay, startTime, endTime } = range;
    return activeAllDay ? { enabled: false } : { enabled: true, startTime, endTime };
  }
}

function isSame(days: readonly DayEnum[], others: readonly DayEnum[]) {
  return days.length === others.length && others.every(day => days.includes(day));
}
