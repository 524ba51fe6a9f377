import { Sendable, originalBodyOf } from '@common/backend/copy-to-edit';
import { readEach } from '@common/core/lists';
import { Policy } from '@common/policies/policy';
import type { PolicyReply } from '@common/policies/policy-reply';

import { Schedule, ScheduleData, ScheduleReply } from './schedule';
import { ScheduleTypeEnum } from './schedule-type-enum';
import { SimpleSchedule } from './simple-schedule';
import { WeekSchedule } from './week-schedule';

export interface SiteScheduleReply extends ScheduleReply {
  referencingPolicies?: PolicyReply[];
}

export interface ScheduleMetaData {
  defaultSchedule?: ScheduleReply;
  maxLengthOfScheduleNames?: number;
  isApiVersionIncompatible?: boolean;
}

export interface SiteScheduleData extends ScheduleData {
  schedule: SiteScheduleReply;
  metaData?: ScheduleMetaData;
  useLegacyTimeRange?: boolean;
}

/** An editable schedule. Contains the schedules of both types, so that the user can switch between them. */
export class SiteSchedule extends Schedule<SiteScheduleData> {
  declare simpleSchedule: SimpleSchedule;
  declare weekSchedule: WeekSchedule;
  readonly referencingPolicies: Policy[];
  readonly maxLengthOfScheduleNames: number;

  constructor(data: SiteScheduleData) {
    super(data);
    this.referencingPolicies = readEach(data.schedule.referencingPolicies, policy => new Policy(policy));
    this.maxLengthOfScheduleNames = data.metaData?.maxLengthOfScheduleNames ?? 32;
  }

  get metaData() {
    return this.data.metaData;
  }

  protected override initSchedules() {
    const { schedule, metaData, useLegacyTimeRange } = this.data;
    const defaults = useLegacyTimeRange ? undefined : metaData?.defaultSchedule;
    this.simpleSchedule = new SimpleSchedule(schedule.schedule ?? defaults?.schedule, useLegacyTimeRange);
    this.weekSchedule = new WeekSchedule(schedule.weekSchedule ?? defaults?.weekSchedule, useLegacyTimeRange);
  }

  /** Whether a simple schedule has no day selected, which is invalid. */
  get isWithoutDay() {
    return this.activeSchedule === ScheduleTypeEnum.SIMPLE && !this.simpleSchedule.scheduledDays.length;
  }

  /** Creates the schedule again from the original response, without later changes. */
  copy() {
    return new SiteSchedule(this.data);
  }

  /**
   * Returns the part of a request body that describes this schedule, with the settings for both types of schedule. Only
   * the settings for the selected type include the user's changes. `owner` is the record that contains the schedule,
   * such as a wireless network.
   */
  prepareBothKinds(owner: Sendable) {
    const edited = { schedule: this.simpleSchedule.prepareData(), weekSchedule: this.weekSchedule.prepareData() };
    const unchanged = (originalBodyOf(owner) ?? edited) as typeof edited;
    return {
      schedule: (this.activeSchedule === ScheduleTypeEnum.SIMPLE ? edited : unchanged).schedule,
      weekSchedule: (this.activeSchedule === ScheduleTypeEnum.WEEK ? edited : unchanged).weekSchedule,
      activeSchedule: this.activeSchedule.getApiId(),
    };
  }

  prepareData() {
    return {
      ...(this.isOfUnknownKind && settingsOf(this.data.schedule)),
      id: this.id || undefined,
      name: this.name,
      ...(this.activeSchedule === ScheduleTypeEnum.SIMPLE && { schedule: this.simpleSchedule.prepareData() }),
      ...(this.activeSchedule === ScheduleTypeEnum.WEEK && { weekSchedule: this.weekSchedule.prepareData() }),
      activeSchedule: this.activeSchedule.getApiId(),
    };
  }
}

/** Removes the referencing policies, which only the service sets. */
const settingsOf = ({ referencingPolicies: _, ...settings }: SiteScheduleReply) => settings;
