import { inject, Injectable } from '@angular/core';
import { Sendable } from '@common/backend/rest.datasource';
import { SelectedYorbCustomerService } from '@common/backend/selected-entities';
import { map, Observable } from 'rxjs';

import { ManagedSiteList } from './managed-site-list';
import { SiteList } from './site-list';
import { SiteDatasource } from './site.datasource';
import { YorbManagedSitesDatasource } from './yorb-managed-sites.datasource';

/**
 * The sites of the selected customer of the managing organisation, or the user's own sites if no customer is selected.
 */
@Injectable({ providedIn: 'root' })
export class CombinedSiteDatasource {
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly managedSitesDatasource = inject(YorbManagedSitesDatasource);
  private readonly selectedYorbCustomerService = inject(SelectedYorbCustomerService);

  getOnce(): Observable<SiteList> {
    return this.isCustomerSelected()
      ? this.managedSitesDatasource.getOnce().pipe(map(toSiteList))
      : this.siteDatasource.getOnce();
  }

  getOnceBySite(siteId: string) {
    return this.siteDatasource.getOnceBySite(siteId);
  }

  getPeriodically(): Observable<SiteList | undefined> {
    if (!this.isCustomerSelected()) return this.siteDatasource.getPeriodically();
    return this.managedSitesDatasource.getPeriodically().pipe(map(managed => managed && toSiteList(managed)));
  }

  getPeriodicallyNonNull(): Observable<SiteList> {
    if (!this.isCustomerSelected()) return this.siteDatasource.getPeriodicallyNonNull();
    return this.managedSitesDatasource.getPeriodicallyNonNull().pipe(map(toSiteList));
  }

  forceRefresh(resetCache = true) {
    this.siteDatasource.forceRefresh(resetCache);
    this.managedSitesDatasource.forceRefresh(resetCache);
  }

  forceRefreshObservable(): Observable<SiteList> {
    if (!this.isCustomerSelected()) return this.siteDatasource.forceRefreshObservable();
    return this.managedSitesDatasource.forceRefreshObservable().pipe(map(toSiteList));
  }

  update(entity: Sendable) {
    return this.siteDatasource.update(entity);
  }

  suspendPeriodical() {
    this.siteDatasource.suspendPeriodical();
    this.managedSitesDatasource.suspendPeriodical();
  }

  resumePeriodical() {
    this.siteDatasource.resumePeriodical();
    this.managedSitesDatasource.resumePeriodical();
  }

  private isCustomerSelected() {
    return !!this.selectedYorbCustomerService.getSelectedId();
  }
}

const toSiteList = (managed: ManagedSiteList) => SiteList.of(managed.getManagedSites());
