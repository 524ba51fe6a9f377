import { DayEnum } from '@common/core/day-enum';
import type { ScheduleReply } from '@common/schedules/schedule';
import type { SimpleScheduleReply } from '@common/schedules/simple-schedule';
import { WeekSchedule, WeekScheduleReply } from '@common/schedules/week-schedule';
import { ApiScheduleKind, ApiTimeRangePeriod } from '@common/wire/policies';

import { Policy } from './policy';
import type { PolicyReply } from './policy-reply';

export interface EffectivePolicyReply {
  effectivePolicy?: { policy?: PolicyReply; schedule?: ScheduleReply };
}

const ALWAYS = { timeRangePeriod: ApiTimeRangePeriod.ActiveAllDay, startTime: '09:00', endTime: '17:00' };

/**
 * The policy that controls a network or an application category, and the resulting weekly schedule: when the network is
 * on, or when the category is blocked.
 */
export class EffectivePolicySchedule {
  readonly policy: Policy;
  readonly weekSchedule: WeekSchedule;

  constructor({ effectivePolicy }: EffectivePolicyReply) {
    const schedule = effectivePolicy?.schedule;
    const isWeek = schedule?.activeSchedule === ApiScheduleKind.Week;
    const week = isWeek
      ? schedule.weekSchedule
      : EffectivePolicySchedule.convertSimpleToWeekSchedule(schedule?.schedule);
    this.policy = new Policy(effectivePolicy?.policy ?? {});
    this.weekSchedule = new WeekSchedule(week, false, this.policy.action.isInvertedSchedule());
  }

  /** Returns undefined if no policy applies. */
  static from(reply?: EffectivePolicyReply | null) {
    return reply?.effectivePolicy ? new EffectivePolicySchedule(reply) : undefined;
  }

  static convertSimpleToWeekSchedule(simple?: SimpleScheduleReply | null): WeekScheduleReply {
    const hoursOf = (day: string) =>
      simple?.activeDays?.includes(day)
        ? simple.activeTimeRange
        : { ...simple?.activeTimeRange, timeRangePeriod: ApiTimeRangePeriod.InactiveAllDay };
    const days = DayEnum.members.map(day => String(day.id));
    return {
      state: simple?.state,
      schedulePerWeekdayMap: Object.fromEntries(days.map(day => [day, simple ? hoursOf(day) : ALWAYS])),
    };
  }
}
