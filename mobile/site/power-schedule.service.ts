import { inject, Injectable } from '@angular/core';
import { copyToEdit, isChanged } from '@common/backend/copy-to-edit';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { SaveOnLeave } from '@mobile/shell/save-on-leave';
import { defer, map, Observable, of, share, tap } from 'rxjs';

/** The copy of the power schedule that the pages of an editor share. Saves it if the user has changed it. */
@Injectable()
export class PowerScheduleService {
  private readonly poeScheduleDatasource = inject(PoeScheduleDatasource);
  private readonly autoSave = new SaveOnLeave<PoeSchedule>('power-schedule.title', () => this.saveDraft());

  /**
   * Whether to save the schedule when the user leaves its pages. False on the pages of a port, which save the schedule
   * together with the port.
   */
  saveOnLeave = true;
  /**
   * The copy that the schedule pages edit. A draft without a selected day is never saved.
   */
  draft?: PoeSchedule;
  private poeSchedule?: PoeSchedule;
  /** Simultaneous callers share one request. */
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

  /**
   * Creates the draft from the current schedule, or continues with changes that could not be saved earlier. On the pages
   * of a port, the draft is a copy of the schedule that is saved together with the port.
   */
  openDraft(): Observable<PoeSchedule> {
    const draft = this.saveOnLeave
      ? this.poeScheduleDatasource
          .getOnce()
          .pipe(map(({ poeSchedule }) => this.autoSave.resume(copyToEdit(poeSchedule))))
      : this.readPoeSchedule().pipe(map(copyToEdit));
    return draft.pipe(tap(copy => (this.draft = copy)));
  }

  /**
   * Saves the draft. If `saveOnLeave` is false, only remembers the draft, which is then saved together with the port.
   * Call this whenever the user leaves the page of the schedule, also when a sub-page opens.
   */
  keepDraft() {
    this.autoSave.run();
  }

  private saveDraft() {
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

  /**
   * Saves the schedule in the background. If that fails, the user gets a message and finds the unsaved changes on the
   * next visit.
   */
  savePoeSchedule(poeSchedule = this.poeSchedule) {
    if (poeSchedule)
      this.autoSave.send(
        poeSchedule,
        defer(() => this.poeScheduleDatasource.update(poeSchedule)),
      );
  }
}
