import type { AtomicKeys } from '@common/backend/merge-changes';
import { DayEnum } from '@common/core/day-enum';
import { EntityBase } from '@common/core/entity-base';

import { ScheduleTypeEnum } from './schedule-type-enum';
import { SimpleSchedule, SimpleScheduleReply } from './simple-schedule';
import { WeekSchedule, WeekScheduleReply } from './week-schedule';

export interface ScheduleReply {
  id?: string;
  name?: string;
  activeSchedule?: string;
  schedule?: SimpleScheduleReply;
  weekSchedule?: WeekScheduleReply;
}

/**
 * Keys that are merged as a unit if two users edit a schedule. The list of active days isn't included, because its
 * entries are merged one by one.
 */
export const SCHEDULE_SETTINGS: readonly AtomicKeys[] = [
  { kind: ['activeSchedule'], parts: ['schedule', 'weekSchedule'] },
  ['activeTimeRange'],
  ...DayEnum.members.map(day => [String(day.getApiId())]),
];

/** Removes the state of the schedule, which only the service sets. */
export function withoutScheduleState<R extends Record<string, unknown>>(stored: R): R {
  const settingsOf = (key: string) => stored[key] && { ...(stored[key] as object), state: undefined };
  return { ...stored, schedule: settingsOf('schedule'), weekSchedule: settingsOf('weekSchedule') };
}

/**
 * Returns the settings of a stored schedule if this version doesn't know its type, because the models would replace them
 * with defaults. Otherwise returns an empty object.
 */
export function unknownScheduleOf(stored: Record<string, unknown>) {
  const type = ScheduleTypeEnum.read((stored as ScheduleReply).activeSchedule);
  if (type.shown === type) return {};
  const { activeSchedule, schedule, weekSchedule } = withoutScheduleState(stored);
  return { activeSchedule, schedule, weekSchedule };
}

export interface ScheduleData {
  schedule: ScheduleReply;
}

/**
 * A named schedule that policies refer to. Contains `simpleSchedule` or `weekSchedule`, depending on the type of the
 * schedule.
 */
export class Schedule<Data extends ScheduleData = ScheduleData> extends EntityBase {
  name: string;
  activeSchedule: ScheduleTypeEnum;
  simpleSchedule?: SimpleSchedule;
  weekSchedule?: WeekSchedule;

  constructor(readonly data: Data) {
    super();
    const { id, name, activeSchedule } = data.schedule;
    this.id = id ?? '';
    this.name = name ?? '';
    this.activeSchedule = ScheduleTypeEnum.read(activeSchedule);
    this.initSchedules();
  }

  protected initSchedules() {
    const { schedule, weekSchedule } = this.data.schedule;
    if (this.activeSchedule === ScheduleTypeEnum.SIMPLE) this.simpleSchedule = new SimpleSchedule(schedule);
    if (this.activeSchedule === ScheduleTypeEnum.WEEK) this.weekSchedule = new WeekSchedule(weekSchedule);
  }

  get scheduleState() {
    return this.getActiveSchedule()?.scheduleState;
  }

  /** Whether this version doesn't know the type of the schedule, and therefore can't display it. */
  get isOfUnknownKind() {
    return this.activeSchedule.shown !== this.activeSchedule;
  }

  getName() {
    return this.name;
  }

  getActiveSchedule() {
    if (this.activeSchedule === ScheduleTypeEnum.SIMPLE) return this.simpleSchedule;
    return this.activeSchedule === ScheduleTypeEnum.WEEK ? this.weekSchedule : undefined;
  }
}
