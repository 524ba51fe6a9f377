import { inject, Injectable } from '@angular/core';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { map, Observable, of, tap } from 'rxjs';

/** Holds the power schedule that several screens edit together, and sends it when it has changed. */
@Injectable()
export class PowerScheduleService {
  /** The screen of a port switches it off: it sends the schedule together with the port. */
  saveOnLeave = true;
  private poeSchedule?: PoeSchedule;
  /** What the service has, as far as is known. */
  private snapshot = '';
  private readonly poeScheduleDatasource = inject(PoeScheduleDatasource);

  readPoeSchedule(): Observable<PoeSchedule> {
    if (this.poeSchedule) return of(this.poeSchedule);
    return this.poeScheduleDatasource.getOnce().pipe(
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
    const sent = textOf(poeSchedule);
    this.poeScheduleDatasource.update(poeSchedule).subscribe({ next: () => (this.snapshot = sent), error: () => {} });
  }

  clear() {
    this.poeSchedule = undefined;
    this.saveOnLeave = true;
  }
}

function textOf(poeSchedule: PoeSchedule) {
  return JSON.stringify(poeSchedule.prepareData());
}
