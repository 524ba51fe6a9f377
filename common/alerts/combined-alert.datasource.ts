import { inject, Injectable } from '@angular/core';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { SelectedDomainService, SelectedSiteService } from '@common/backend/selected-entities';
import { SiteList } from '@common/sites/site-list';
import { combineLatest, first, forkJoin, map, merge, Observable, startWith, switchMap } from 'rxjs';

import { AlertList } from './alert-list';
import { AlertDatasource } from './alert.datasource';
import { GlobalAlertsDatasource } from './global-alerts.datasource';

/**
 * Combines the alerts of the selected site or domain with the account-wide alerts. If the account has several sites,
 * the account-wide alerts are omitted, because they would appear in the list of each site.
 */
@Injectable({ providedIn: 'root' })
export class CombinedAlertDatasource {
  private readonly alertDatasource = inject(AlertDatasource);
  private readonly globalAlertsDatasource = inject(GlobalAlertsDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly selectedDomainService = inject(SelectedDomainService);
  private readonly globalCacheService = inject(GlobalCacheService);

  getOnce({ includeGlobalAlertInSite = false } = {}): Observable<AlertList | undefined> {
    return this.watchSelection().pipe(
      first(),
      switchMap(isSelected => {
        const global = this.globalAlertsDatasource.getOnceCached();
        if (!isSelected) return global;
        return forkJoin([this.alertDatasource.getOnceCached(), global]).pipe(
          map(([own, global]) => this.merge(own, global, includeGlobalAlertInSite)),
        );
      }),
    );
  }

  getPeriodically(): Observable<AlertList | undefined> {
    return this.watchSelection().pipe(
      switchMap(isSelected => {
        const global = this.globalAlertsDatasource.getPeriodically();
        if (!isSelected) return global;
        return combineLatest([this.alertDatasource.getPeriodically(), global]).pipe(
          map(([own, global]) => this.merge(own, global)),
        );
      }),
    );
  }

  getPeriodicallyNonNull(): Observable<AlertList> {
    return this.watchSelection().pipe(
      switchMap(isSelected => {
        const global = this.globalAlertsDatasource.getPeriodicallyNonNull();
        if (!isSelected) return global;
        // if the account has several sites, the account-wide alerts aren't displayed: emit without waiting for them.
        // Poll them anyway, in case only one site remains
        const joined = this.hasOtherSites ? global.pipe(startWith(undefined)) : global;
        return combineLatest([this.alertDatasource.getPeriodicallyNonNull(), joined]).pipe(
          map(([own, global]) => this.merge(own, global)!),
        );
      }),
    );
  }

  /** Emits when one of the two requests for alerts fails and has no cached response. */
  getReadFailedObservable(): Observable<unknown> {
    return merge(this.alertDatasource.getReadFailedObservable(), this.globalAlertsDatasource.getReadFailedObservable());
  }

  forceRefresh(resetCache = true) {
    if (this.isAnythingSelected()) this.alertDatasource.forceRefresh(resetCache);
    this.globalAlertsDatasource.forceRefresh(resetCache);
  }

  forceRefreshObservable(): Observable<AlertList> {
    const refreshed: Observable<AlertList>[] = [this.globalAlertsDatasource.forceRefreshObservable()];
    if (this.isAnythingSelected()) refreshed.push(this.alertDatasource.forceRefreshObservable());
    return forkJoin(refreshed).pipe(switchMap(() => this.getPeriodicallyNonNull().pipe(first())));
  }

  setAsDomainRelated(customerRelated: boolean) {
    this.alertDatasource.setAsDomainRelated(customerRelated);
  }

  suspendPeriodical() {
    this.alertDatasource.suspendPeriodical();
    this.globalAlertsDatasource.suspendPeriodical();
  }

  resumePeriodical() {
    this.alertDatasource.resumePeriodical();
    this.globalAlertsDatasource.resumePeriodical();
  }

  private get hasOtherSites() {
    return this.globalCacheService.get(SiteList.NUMBER_OF_SITES, 0) > 1;
  }

  private isAnythingSelected() {
    return !!(this.selectedSiteService.getSelectedId() ?? this.selectedDomainService.getSelectedId());
  }

  /** Emits whether a site or domain is selected, on each change of the selection. */
  private watchSelection(): Observable<boolean> {
    return combineLatest([
      this.selectedSiteService.getSelectedOnIdChange(),
      this.selectedDomainService.getSelectedOnIdChange(),
    ]).pipe(map(() => this.isAnythingSelected()));
  }

  private merge(
    own: AlertList | undefined,
    global: AlertList | undefined,
    includeGlobal = false,
  ): AlertList | undefined {
    if (this.hasOtherSites && !includeGlobal) return own;
    if (!own && !global) return undefined;
    return new AlertList([...new Set([...(own?.getSortedAlertList() ?? []), ...(global?.getSortedAlertList() ?? [])])]);
  }
}
