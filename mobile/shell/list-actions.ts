import { inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { defer, EMPTY, filter, finalize, forkJoin, Observable, skip, take, takeUntil, tap } from 'rxjs';

import { openingBar } from './opening-bar';

interface List {
  forceRefresh(resetCache: boolean): void;
  getPeriodically(): Observable<unknown>;
}

/**
 * Actions on the entries of a site's lists, such as blocking a client. Create an instance in a field.
 *
 *     private readonly actions = new ListActions([this.clientBlacklistDatasource, this.clientSummaryDatasource]);
 */
export class ListActions {
  private readonly selectedSiteService = inject(SelectedSiteService);
  /** The last action on each entry, by the ID of the entry, until the lists show its result. */
  private readonly running = new Map<string, { action: string | number }>();

  constructor(private readonly lists: List[]) {}

  /**
   * Sends the request, then reloads the lists. Until they show the result, a bar moves at the top of the screen, and the
   * same action isn't sent again.
   */
  run<R>(entryId: string, action: string | number, request: Observable<R>): Observable<R> {
    return defer(() => {
      if (this.running.get(entryId)?.action === action) return EMPTY;
      const current = { action };
      this.running.set(entryId, current);
      const siteId = this.selectedSiteService.getSelectedId();
      const siteLeft = this.selectedSiteService.getSelectedObservable().pipe(filter(site => site?.id !== siteId));
      const progress = openingBar.pipe(takeUntil(siteLeft)).subscribe();
      progress.add(() => this.running.get(entryId) === current && this.running.delete(entryId));
      return request.pipe(
        // after an error, the user can try again at once
        tap({ error: () => progress.unsubscribe() }),
        finalize(() =>
          forkJoin(this.lists.map(reload))
            .pipe(
              takeUntil(siteLeft),
              finalize(() => progress.unsubscribe()),
            )
            .subscribe(),
        ),
      );
    });
  }
}

/** Reads the list again. Until the response arrives, pages show the cached list. */
const reload = (list: List) =>
  defer(() => {
    list.forceRefresh(false);
    // skip the cached list
    return list.getPeriodically().pipe(skip(1), take(1));
  });
