import { inject, Injectable } from '@angular/core';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { catchError, concat, EMPTY, ignoreElements, map, Observable, of, shareReplay, tap } from 'rxjs';

/** Holds the power schedule that several screens edit together, and sends it when it has changed. */
@Injectable()
export class PowerScheduleService {
  /** The screen of a port switches it off: it sends the schedule together with the port. */
  saveOnLeave = true;
  private poeSchedule?: PoeSchedule;
  /** What the service has, as far as is known. */
  private snapshot = '';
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
    if (!poeSchedule || !this.hasChangesDetected(poeSchedule)) return;
    this.poeSchedule = poeSchedule;
    const body = poeSchedule.prepareData();
    const update = this.poeScheduleDatasource.update({ prepareData: () => body }).pipe(
      tap(() => (this.snapshot = JSON.stringify(body))),
      catchError(() => EMPTY),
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
