import { DayEnum } from '@common/core/day-enum';

import { ScheduleBase, ScheduleStateReply, toDays } from './schedule-base';
import { ScheduleStateEnum } from './schedule-state-enum';
import { ScheduleTimeRange, TimeRangeReply } from './schedule-time-range';

export interface WeekScheduleReply {
  schedulePerWeekdayMap?: Partial<Record<string, TimeRangeReply>>;
  state?: ScheduleStateReply;
}

/** A schedule with separate hours for each day of the week. */
export class WeekSchedule extends ScheduleBase {
  readonly scheduleState: ScheduleStateEnum;
  readonly schedulePerWeekdayMap: Map<DayEnum, ScheduleTimeRange>;

  constructor(
    reply?: WeekScheduleReply | null,
    readonly useLegacyTimeRange = false,
    /** Whether networks are off while the schedule is active, as in policies that turn networks off. */
    readonly isInverted = false,
  ) {
    super(reply?.state);
    const ranges = reply?.schedulePerWeekdayMap ?? {};
    const days = reply || !useLegacyTimeRange ? toDays(Object.keys(ranges)) : DayEnum.members;
    this.schedulePerWeekdayMap = new Map(
      days.map(day => [day, new ScheduleTimeRange(ranges[String(day.id)], useLegacyTimeRange)]),
    );
    const isActive = reply?.state ? !!reply.state.active : true;
    this.scheduleState = isActive === isInverted ? ScheduleStateEnum.INACTIVE : ScheduleStateEnum.ACTIVE;
    this.updateCarryingHours();
  }

  getTimeRangeForDay(day: DayEnum) {
    return this.schedulePerWeekdayMap.get(day);
  }

  getScheduledDays() {
    return [...this.schedulePerWeekdayMap].filter(([, range]) => range.isEnabled()).map(([day]) => day);
  }

  isAnyDayActive() {
    return this.getScheduledDays().length > 0;
  }

  /**
   * Updates `carryEndTime` of each day, because hours that continue after midnight also belong to the next day. Call
   * this method after every change.
   */
  updateCarryingHours() {
    let carried = this.getCarriedEnd(DayEnum.SUNDAY);
    for (const day of DayEnum.members) {
      const range = this.getTimeRangeForDay(day);
      if (range) range.carryEndTime = carried;
      carried = this.getCarriedEnd(day);
    }
  }

  prepareData() {
    return {
      schedulePerWeekdayMap: Object.fromEntries(
        Array.from(this.schedulePerWeekdayMap, ([day, range]) => [String(day.getApiId()), range.prepareData()]),
      ),
    };
  }

  private getCarriedEnd(day: DayEnum) {
    const range = this.getTimeRangeForDay(day);
    return range?.canCarryOver() ? range.endTime : undefined;
  }
}
