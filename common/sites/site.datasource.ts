import { inject, Injectable } from '@angular/core';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { RestDatasource } from '@common/backend/rest.datasource';
import { takeUntil } from 'rxjs';

import { SiteList } from './site-list';

@Injectable({ providedIn: 'root' })
export class SiteDatasource extends RestDatasource<SiteList> {
  protected readonly resourcePath = 'sites';
  protected readonly objectType = SiteList;
  protected override readonly isLowPriority = true;
  protected override siteRelated = false;

  private readonly globalCacheService = inject(GlobalCacheService);

  constructor() {
    super();
    this.getLastKnownDataObservable()
      .pipe(takeUntil(this.destroyed))
      .subscribe(sites => this.cacheSiteCounts(sites));
  }

  getOnceBySite(siteId: string) {
    return this.getOnceWithSubPath(siteId);
  }

  private cacheSiteCounts(sites: SiteList | undefined) {
    if (!sites) return;
    this.globalCacheService.set(SiteList.NUMBER_OF_SITES, sites.getNbOfSites());
    this.globalCacheService.set(SiteList.NUMBER_OF_SITES_AS_ADMIN, sites.getNbOfSitesAsAdmin());
  }
}
