import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { bodyOf, Sendable } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { deepEqual } from '@common/core/records';
import { Observable } from 'rxjs';

import { injectUnsaved } from './unsaved-changes';

/**
 * For pages without a button to save, and for the service that they share: `save` runs as the site is left, straight from
 * any of them, and as the service ends. By then another site can be selected, which gets nothing of it.
 */
export class SavedAsLeft<T> {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly siteId = this.selectedSiteService.getSelectedId();
  /** Its value is what could not be saved. */
  readonly unsaved: { value?: T };
  private readonly onItsWay: { value?: { copy?: T; body: unknown } };

  constructor(
    name: string,
    private readonly save: () => void,
  ) {
    this.unsaved = injectUnsaved(name);
    this.onItsWay = injectUnsaved(`${name} on its way`);
    this.selectedSiteService
      .getLeavingObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.run());
    inject(DestroyRef).onDestroy(() => this.run());
  }

  /** What somebody who comes back goes on with, as long as the service doesn't tell of it. */
  get latest(): T | undefined {
    return this.onItsWay.value?.copy ?? this.unsaved.value;
  }

  /** Also for a page that is left for one of the same service. */
  run() {
    if (this.selectedSiteService.getSelectedId() === this.siteId) this.save();
  }

  /** Once for each state of the copy, however many pages are left with it. A failure is reported by the repository. */
  send(copy: (T & Sendable) | undefined, request: Observable<unknown>) {
    const body = bodyOf(copy);
    if (deepEqual(body, this.onItsWay.value?.body)) return;
    const end = (unsaved?: T) => {
      if (this.onItsWay.value?.body !== body) return;
      this.onItsWay.value = undefined;
      this.unsaved.value = unsaved;
    };
    this.onItsWay.value = { copy, body };
    request.subscribe({ error: () => end(copy), complete: () => end() });
  }
}
