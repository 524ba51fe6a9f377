import { inject, Injectable } from '@angular/core';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { catchError, concat, EMPTY, finalize, ignoreElements, map, Observable, of, shareReplay, tap } from 'rxjs';

/** Holds the power schedule that several screens edit together, and sends it when it has changed. */
@Injectable()
export class PowerScheduleService {
  /** The screen of a port switches it off: it sends the schedule together with the port. */
  saveOnLeave = true;
  private poeSchedule?: PoeSchedule;
  /** What the service has, as far as is known. */
  private snapshot = '';
  /** What is on its way there. */
  private sent?: string;
  private saving: Observable<unknown> = EMPTY;
  private readonly poeScheduleDatasource = inject(PoeScheduleDatasource);

  readPoeSchedule(): Observable<PoeSchedule> {
    if (this.poeSchedule) return of(this.poeSchedule);
    // what is on its way would be missing in the answer, and taken back by the next change
    return concat(this.saving.pipe(ignoreElements()), this.poeScheduleDatasource.getOnce()).pipe(
      map(({ poeSchedule }) => poeSchedule),
      tap(poeSchedule => {
        this.poeSchedule = poeSchedule;
        this.snapshot = textOf(poeSchedule);
      }),
    );
  }

  setPoeSchedule(poeSchedule: PoeSchedule) {
    this.poeSchedule = poeSchedule;
  }

  hasChangesDetected(poeSchedule = this.poeSchedule) {
    return !!poeSchedule && textOf(poeSchedule) !== this.snapshot;
  }

  /** Nobody waits for it. What could not be saved counts as changed, and is sent again the next time. */
  savePoeSchedule(poeSchedule = this.poeSchedule) {
    if (!poeSchedule) return;
    const text = textOf(poeSchedule);
    if (text === (this.sent ?? this.snapshot)) return;
    this.poeSchedule = poeSchedule;
    this.sent = text;
    const body = poeSchedule.prepareData();
    const update = this.poeScheduleDatasource.update({ prepareData: () => body }).pipe(
      tap(() => (this.snapshot = text)),
      catchError(() => EMPTY),
      finalize(() => {
        if (this.sent === text) this.sent = undefined;
      }),
    );
    this.saving = concat(this.saving, update).pipe(shareReplay(1));
    this.saving.subscribe();
  }

  clear() {
    this.poeSchedule = undefined;
    this.saveOnLeave = true;
  }
}

function textOf(poeSchedule: PoeSchedule) {
  return JSON.stringify(poeSchedule.prepareData());
}
