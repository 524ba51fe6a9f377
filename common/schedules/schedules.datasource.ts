import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { RestDatasource } from '@common/backend/rest.datasource';
import { map } from 'rxjs';

import { SCHEDULE_SETTINGS, withoutScheduleState } from './schedule';
import { ScheduleContainer } from './schedule-container';
import { SiteSchedule, SiteScheduleReply } from './site-schedule';

@Injectable()
export class SchedulesDatasource extends RestDatasource<ScheduleContainer> {
  protected readonly resourcePath = 'schedules';
  protected readonly objectType = ScheduleContainer;
  protected override readonly atomicKeys = SCHEDULE_SETTINGS;

  typedCreate(schedule: SiteSchedule) {
    return this.create<SiteScheduleReply>(schedule).pipe(
      map(reply => new SiteSchedule({ schedule: reply, metaData: schedule.metaData })),
    );
  }

  typedUpdate(schedule: SiteSchedule) {
    return this.update<SiteScheduleReply>(schedule).pipe(
      map(reply => new SiteSchedule({ schedule: reply, metaData: schedule.metaData })),
    );
  }

  /** Keeps the settings as received. A `toModel` would lack the defaults, which are in the metadata of the list. */
  protected override toRequestFormat(stored: StoredRecord) {
    return withoutScheduleState(stored);
  }
}
