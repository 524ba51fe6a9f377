import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { PoeSchedule, PoeScheduleReply } from './poe-schedule';

export class PoeScheduleRecord {
  readonly poeSchedule: PoeSchedule;

  constructor(body?: PoeScheduleReply | null) {
    this.poeSchedule = new PoeSchedule(body ?? {});
  }
}

@Injectable({ providedIn: 'root' })
export class PoeScheduleDatasource extends RestDatasource<PoeScheduleRecord> {
  protected readonly resourcePath = 'poeSchedule';
  protected readonly objectType = PoeScheduleRecord;
}
