import { inject, Injectable } from '@angular/core';
import { copyToEdit, isChanged } from '@common/backend/copy-to-edit';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { defer, map, Observable, of, share } from 'rxjs';

/** Holds the copy of the power schedule that the pages of one editor change together, and sends it when it has changed. */
@Injectable()
export class PowerScheduleService {
  private readonly poeScheduleDatasource = inject(PoeScheduleDatasource);

  /** The pages of a port switch it off: they send the schedule together with the port. */
  saveOnLeave = true;
  /** What the pages of the schedule itself change. It counts once a schedule comes of it that can be saved. */
  draft?: PoeSchedule;
  private poeSchedule?: PoeSchedule;
  /** One for all who ask meanwhile. */
  private readonly reading = this.poeScheduleDatasource.getOnceSaved().pipe(
    map(({ poeSchedule }) => (this.poeSchedule = copyToEdit(poeSchedule))),
    share(),
  );

  readPoeSchedule(): Observable<PoeSchedule> {
    return defer(() => (this.poeSchedule ? of(this.poeSchedule) : this.reading));
  }

  getPoeSchedule() {
    return this.poeSchedule;
  }

  openDraft(): Observable<PoeSchedule> {
    return this.readPoeSchedule().pipe(map(poeSchedule => (this.draft = copyToEdit(poeSchedule))));
  }

  /** For each time that the page of the schedule is left, also towards a page below it. */
  keepDraft() {
    const { draft } = this;
    if (!draft?.schedule.simpleSchedule.scheduledDays.length) return;
    if (this.saveOnLeave) this.savePoeSchedule(draft);
    else this.poeSchedule = copyToEdit(draft);
  }

  hasChangesDetected(poeSchedule = this.poeSchedule) {
    return !!poeSchedule && isChanged(poeSchedule);
  }

  save(poeSchedule = this.poeSchedule): Observable<unknown> {
    return defer(() => (poeSchedule && isChanged(poeSchedule) ? this.poeScheduleDatasource.update(poeSchedule) : of(undefined)));
  }

  /** Nobody waits for it. Whoever made the change is told of a failure; what could not be saved is sent again the next time. */
  savePoeSchedule(poeSchedule = this.poeSchedule) {
    this.save(poeSchedule).subscribe({ error: () => undefined });
  }
}
