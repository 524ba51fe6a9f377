import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SelectedSiteService } from '@common/backend/selected-entities';

/** By what it belongs to, as long as the site is open. */
@Injectable({ providedIn: 'root' })
class UnsavedChanges extends Map<string, unknown> {
  constructor() {
    super();
    inject(SelectedSiteService)
      .getSelectedOnIdChange()
      .subscribe(() => this.clear());
  }
}

/**
 * For a service whose pages have no button to save: `save` runs as the site is left, straight from any of them, and as the
 * service ends. By then another site can be selected, which gets nothing of it.
 */
export class SavedAsLeft<T> {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly siteId = this.selectedSiteService.getSelectedId();
  private readonly changes = inject(UnsavedChanges);

  constructor(
    private readonly name: string,
    private readonly save: () => void,
  ) {
    this.selectedSiteService
      .getLeavingObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.run());
    inject(DestroyRef).onDestroy(() => this.run());
  }

  /** Also for a page that is left for one of the same service. */
  run() {
    if (this.isSiteOpen) this.save();
  }

  /** What could not be saved: it is there when the person comes back. */
  get unsaved() {
    return this.changes.get(this.name) as T | undefined;
  }

  set unsaved(value: T | undefined) {
    if (this.isSiteOpen) this.changes.set(this.name, value);
  }

  private get isSiteOpen() {
    return this.selectedSiteService.getSelectedId() === this.siteId;
  }
}
