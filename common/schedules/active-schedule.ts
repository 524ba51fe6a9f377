import type { DayEnum } from '@common/core/day-enum';

import type { ScheduleOperatingHoursEnum } from './schedule-operating-hours-enum';
import type { ScheduleStateEnum } from './schedule-state-enum';

/** The hours in which a schedule is active on one day. */
export interface ActiveHours {
  readonly operatingHoursEnum: ScheduleOperatingHoursEnum;
  readonly startTime?: Date;
  readonly endTime?: Date;
  readonly scheduleEndsNextDay: boolean;
  /** The time at which the hours of the previous day end, if they continue after midnight. */
  readonly carryEndTime?: Date;
  isActiveAllDay(): boolean;
}

export interface ActiveSchedule {
  readonly scheduleState: ScheduleStateEnum;
  readonly nextStateChangeDateTime?: { valueOf(): number };
  getScheduledDays(): readonly DayEnum[];
}

/** A schedule with the same hours on all its days. */
export interface ActiveSimpleSchedule extends ActiveSchedule {
  readonly activeTimeRange: ActiveHours;
}
