import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { DayEnum } from '@common/core/day-enum';
import { ifPresent } from '@common/core/records';

import type { ActiveSchedule } from './active-schedule';
import type { ScheduleStateEnum } from './schedule-state-enum';

export interface ScheduleStateReply {
  active?: boolean;
  nextStateChangeDay?: string;
  nextStateChangeTime?: string;
  nextStateChangeDateTime?: string;
}

/** Base of both types of schedule: whether the schedule is active, and when that changes. */
export abstract class ScheduleBase implements ActiveSchedule {
  abstract readonly scheduleState: ScheduleStateEnum;
  readonly nextStateChangeDay?: DayEnum;
  readonly nextStateChangeTime?: Date;
  readonly nextStateChangeDateTime?: Date;

  constructor(state?: ScheduleStateReply | null) {
    this.nextStateChangeDay = DayEnum.fromApiId(state?.nextStateChangeDay);
    this.nextStateChangeTime = DateTimeFormatter.parseDateTimeString(state?.nextStateChangeTime);
    this.nextStateChangeDateTime = ifPresent(state?.nextStateChangeDateTime, time =>
      isNaN(Date.parse(time)) ? undefined : new Date(time),
    );
  }

  abstract getScheduledDays(): DayEnum[];
}

export function toDays(names?: readonly string[] | null) {
  return (names ?? []).flatMap(name => DayEnum.fromId(name) ?? []).sort((a, b) => a.compareTo(b));
}
