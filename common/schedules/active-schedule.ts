import type { DayEnum } from '@common/core/day-enum';

import type { ScheduleOperatingHoursEnum } from './schedule-operating-hours-enum';
import type { ScheduleStateEnum } from './schedule-state-enum';

/** When a schedule is active on one day. */
export interface ActiveHours {
  readonly operatingHoursEnum: ScheduleOperatingHoursEnum;
  readonly startTime?: Date;
  readonly endTime?: Date;
  readonly scheduleEndsNextDay: boolean;
  /** The end of the hours that run over from the day before. */
  readonly carryEndTime?: Date;
  isActiveAllDay(): boolean;
}

export interface ActiveSchedule {
  readonly scheduleState: ScheduleStateEnum;
  readonly nextStateChangeDateTime?: { valueOf(): number };
  getScheduledDays(): readonly DayEnum[];
}

/** Has the same hours on all its days. */
export interface ActiveSimpleSchedule extends ActiveSchedule {
  readonly activeTimeRange: ActiveHours;
}
