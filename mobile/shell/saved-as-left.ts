import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SelectedSiteService } from '@common/backend/selected-entities';

import { injectUnsaved } from './unsaved-changes';

/**
 * For a service whose pages have no button to save: `save` runs as the site is left, straight from any of them, and as the
 * service ends. By then another site can be selected, which gets nothing of it.
 */
export class SavedAsLeft<T> {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly siteId = this.selectedSiteService.getSelectedId();
  /** Its value is what could not be saved. */
  readonly unsaved: { value?: T };

  constructor(
    name: string,
    private readonly save: () => void,
  ) {
    this.unsaved = injectUnsaved(name);
    this.selectedSiteService
      .getLeavingObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.run());
    inject(DestroyRef).onDestroy(() => this.run());
  }

  /** Also for a page that is left for one of the same service. */
  run() {
    if (this.selectedSiteService.getSelectedId() === this.siteId) this.save();
  }
}
