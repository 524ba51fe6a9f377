import { inject, Injectable } from '@angular/core';
import { copyToEdit, isChanged } from '@common/backend/copy-to-edit';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { SaveOnLeave } from '@mobile/shell/save-on-leave';
import { defer, map, Observable, of, share } from 'rxjs';

/** Holds the copy of the power schedule that the pages of one editor change together, and sends it when it has changed. */
@Injectable()
export class PowerScheduleService {
  private readonly poeScheduleDatasource = inject(PoeScheduleDatasource);
  private readonly autoSave = new SaveOnLeave<PoeSchedule>('power-schedule.title', () => this.takeDraft());

  /** The pages of a port switch it off: they send the schedule together with the port. */
  saveOnLeave = true;
  /** What the pages of the schedule itself change. It counts once a schedule comes of it that can be saved. */
  draft?: PoeSchedule;
  private poeSchedule?: PoeSchedule;
  /** One for all who ask meanwhile. */
  private readonly reading = this.poeScheduleDatasource.getOnceAfterSave().pipe(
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
    const { latest } = this.autoSave;
    const beginning = this.saveOnLeave && latest ? of(latest) : this.readPoeSchedule();
    return beginning.pipe(map(poeSchedule => (this.draft = copyToEdit(poeSchedule))));
  }

  /** For each time that the page of the schedule is left, also towards a page below it. */
  keepDraft() {
    this.autoSave.run();
  }

  private takeDraft() {
    const { draft } = this;
    if (!draft || draft.schedule.isWithoutDay) return;
    if (this.saveOnLeave) this.savePoeSchedule(draft);
    else this.poeSchedule = copyToEdit(draft);
  }

  hasChangesDetected() {
    return !!this.poeSchedule && isChanged(this.poeSchedule);
  }

  save(): Observable<unknown> {
    return defer(() =>
      this.hasChangesDetected() ? this.poeScheduleDatasource.update(this.poeSchedule) : of(undefined),
    );
  }

  /** Nobody waits for it. Whoever made the change is told of a failure, and finds what could not be saved the next time. */
  savePoeSchedule(poeSchedule = this.poeSchedule) {
    if (poeSchedule)
      this.autoSave.send(
        poeSchedule,
        defer(() => this.poeScheduleDatasource.update(poeSchedule)),
      );
  }
}
