import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SCHEDULE_KEYS, withoutScheduleState } from '@common/schedules/schedule';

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
  protected override readonly savedTogether = [SCHEDULE_KEYS];

  protected override toSentForm(stored: StoredRecord) {
    return withoutScheduleState(stored);
  }
}
