import { listOf } from '@common/backend/replies';
import { readEach } from '@common/core/lists';

import type { ScheduleMetaData, SiteScheduleReply } from './site-schedule';
import { SiteSchedule } from './site-schedule';

interface SchedulesReply {
  elements?: SiteScheduleReply[];
  maxElements?: number;
  metaData?: ScheduleMetaData;
}

/** The schedules of a site, in the order of the response. */
export class ScheduleContainer extends listOf('schedules', (body?: SchedulesReply | null) =>
  readEach(body?.elements, schedule => new SiteSchedule({ schedule, metaData: body?.metaData })),
) {
  readonly maxElements: number;
  readonly isApiVersionIncompatible: boolean;
  private readonly defaultSchedule: SiteSchedule;

  constructor(body?: SchedulesReply | null) {
    super(body);
    const metaData = body?.metaData;
    this.maxElements = body?.maxElements ?? 16;
    this.isApiVersionIncompatible = !!metaData?.isApiVersionIncompatible;
    this.defaultSchedule = new SiteSchedule({ schedule: metaData?.defaultSchedule ?? {}, metaData });
  }

  get canAddNewEntities() {
    return this.schedules.length < this.maxElements;
  }

  /** Returns the defaults for a new schedule. */
  getDefaultSchedule() {
    return this.defaultSchedule.copy();
  }
}
