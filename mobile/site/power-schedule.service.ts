import { inject, Injectable, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { bodyOf, copyToEdit, isChanged } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { deepEqual } from '@common/core/records';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { defer, map, Observable, of, share } from 'rxjs';

/** Holds the copy of the power schedule that the pages of one editor change together, and sends it when it has changed. */
@Injectable()
export class PowerScheduleService implements OnDestroy {
  private readonly poeScheduleDatasource = inject(PoeScheduleDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly siteId = this.selectedSiteService.getSelectedId();

  /** The pages of a port switch it off: they send the schedule together with the port. */
  saveOnLeave = true;
  /** What the pages of the schedule itself change. It counts once a schedule comes of it that can be saved. */
  draft?: PoeSchedule;
  private poeSchedule?: PoeSchedule;
  /** What is on its way. */
  private sending?: unknown;
  /** One for all who ask meanwhile. */
  private readonly reading = this.poeScheduleDatasource.getOnceSaved().pipe(
    map(({ poeSchedule }) => (this.poeSchedule = copyToEdit(poeSchedule))),
    share(),
  );

  constructor() {
    // a link can lead from any of its pages straight into another site
    this.selectedSiteService
      .getLeavingObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.keepDraft());
  }

  /** Or to another area, from a page below that of the schedule. */
  ngOnDestroy() {
    this.keepDraft();
  }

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
    // by the time that a page ends, another site can be selected
    if (!draft?.schedule.simpleSchedule.scheduledDays.length || this.selectedSiteService.getSelectedId() !== this.siteId) return;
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
    const body = bodyOf(poeSchedule);
    if (deepEqual(body, this.sending)) return;
    const end = () => {
      if (this.sending === body) this.sending = undefined;
    };
    this.sending = body;
    this.save(poeSchedule).subscribe({ error: end, complete: end });
  }
}
