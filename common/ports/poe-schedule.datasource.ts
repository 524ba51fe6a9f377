import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { replyOf } from '@common/backend/replies';
import { RestDatasource, Sendable, UpdateOptions } from '@common/backend/rest.datasource';
import { SCHEDULE_SETTINGS, unknownScheduleOf } from '@common/schedules/schedule';
import { catchError, concat, defer, EMPTY, ignoreElements, Observable, ReplaySubject, share } from 'rxjs';

import { PoeSchedule, PoeScheduleReply } from './poe-schedule';

export class PoeScheduleRecord extends replyOf(
  'poeSchedule',
  (body?: PoeScheduleReply | null) => new PoeSchedule(body ?? {}),
) {}

@Injectable({ providedIn: 'root' })
export class PoeScheduleDatasource extends RestDatasource<PoeScheduleRecord> {
  protected readonly resourcePath = 'poeSchedule';
  protected readonly objectType = PoeScheduleRecord;
  protected override readonly toModel = (reply: PoeScheduleReply) => new PoeSchedule(reply);
  protected override readonly atomicKeys = SCHEDULE_SETTINGS;
  private pendingSave: Observable<unknown> = EMPTY;

  /** Reads the schedule. Waits for a save in progress, so that the response includes the changes. */
  getOnceAfterSave(): Observable<PoeScheduleRecord> {
    return defer(() => concat(this.pendingSave.pipe(ignoreElements()), this.getOnce()));
  }

  override update<R = unknown>(poeSchedule?: Sendable, options?: UpdateOptions): Observable<R> {
    // share the result: otherwise, `getOnceAfterSave` would send the save again
    const update = super.update<R>(poeSchedule, options).pipe(
      share({
        connector: () => new ReplaySubject(1),
        resetOnError: false,
        resetOnComplete: false,
        resetOnRefCountZero: false,
      }),
    );
    this.pendingSave = update.pipe(catchError(() => EMPTY));
    return update;
  }

  protected override toRequestFormat(stored: StoredRecord) {
    return { ...super.toRequestFormat(stored), ...unknownScheduleOf(stored) };
  }
}
