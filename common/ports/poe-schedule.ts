import { readEach } from '@common/core/lists';
import { deepClone } from '@common/core/records';
import type { ScheduleReply } from '@common/schedules/schedule';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';
import { SimpleSchedule } from '@common/schedules/simple-schedule';
import { SiteSchedule } from '@common/schedules/site-schedule';

import { PoeScheduleDeviceMapping, PoeScheduleDeviceMappingBody } from './poe-schedule-device-mapping';

export interface PoeScheduleReply extends Pick<ScheduleReply, 'activeSchedule' | 'schedule' | 'weekSchedule'> {
  poeScheduleDeviceMappings?: PoeScheduleDeviceMappingBody[];
  isApiVersionIncompatible?: boolean;
}

/** When the switches of the site supply power, and which of their ports follow this schedule. */
export class PoeSchedule {
  readonly schedule: SiteSchedule;
  readonly poeScheduleDeviceMappings: PoeScheduleDeviceMapping[];
  readonly isApiVersionIncompatible: boolean;

  constructor({
    schedule,
    weekSchedule,
    activeSchedule,
    poeScheduleDeviceMappings,
    isApiVersionIncompatible,
  }: PoeScheduleReply) {
    this.schedule = new SiteSchedule({
      schedule: { schedule, weekSchedule, activeSchedule },
      useLegacyTimeRange: true,
    });
    if (this.schedule.activeSchedule.shown === ScheduleTypeEnum.NONE) {
      this.schedule.activeSchedule = ScheduleTypeEnum.SIMPLE;
      this.schedule.simpleSchedule = SimpleSchedule.getDefaultAllWeek24HoursSchedule();
    }
    this.poeScheduleDeviceMappings = readEach(
      poeScheduleDeviceMappings,
      mapping => new PoeScheduleDeviceMapping(mapping),
    );
    this.isApiVersionIncompatible = !!isApiVersionIncompatible;
  }

  get isSimpleScheduleEnabled() {
    return this.schedule.activeSchedule === ScheduleTypeEnum.SIMPLE;
  }

  clone() {
    return deepClone(this);
  }

  prepareData() {
    return {
      kind: 'poeSchedule',
      ...this.schedule.prepareBothKinds(this),
      poeScheduleDeviceMappings: this.poeScheduleDeviceMappings.map(mapping => mapping.prepareData()),
    };
  }
}
