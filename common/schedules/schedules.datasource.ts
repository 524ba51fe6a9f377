import { Injectable } from '@angular/core';
import type { StoredRecord } from '@common/backend/record-saver';
import { RestDatasource } from '@common/backend/rest.datasource';
import { map } from 'rxjs';

import { ScheduleContainer } from './schedule-container';
import { SiteSchedule, SiteScheduleReply } from './site-schedule';

@Injectable()
export class SchedulesDatasource extends RestDatasource<ScheduleContainer> {
  protected readonly resourcePath = 'schedules';
  protected readonly objectType = ScheduleContainer;
  protected override readonly savedTogether = [
    ['activeSchedule', 'schedule', 'weekSchedule'],
    ['timeRangePeriod', 'startTime', 'endTime'],
  ];

  typedCreate(schedule: SiteSchedule) {
    return this.create<SiteScheduleReply>(schedule).pipe(map(reply => new SiteSchedule({ schedule: reply, metaData: schedule.metaData })));
  }

  typedUpdate(schedule: SiteSchedule) {
    return this.update<SiteScheduleReply>(schedule).pipe(map(reply => new SiteSchedule({ schedule: reply, metaData: schedule.metaData })));
  }

  /** Whether a schedule is active is only told. */
  protected override toSentForm(stored: StoredRecord): StoredRecord {
    return new SiteSchedule({ schedule: stored }).prepareData();
  }
}
