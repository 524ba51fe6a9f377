import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, Router, UrlTree } from '@angular/router';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { SiteList } from '@common/sites/site-list';
import { SiteDatasource } from '@common/sites/site.datasource';
import { firstValueFrom } from 'rxjs';

import { hasScreen, sitePath } from '../paths';

const SITE_LIST = '/site-list';
const TAKEOVERS = '/administration/msp-takeover';

/** Leads to an alert that a notification names without a site: it concerns the account. */
@Injectable({ providedIn: 'root' })
export class AlertRedirectGuard {
  private readonly combinedAlertDatasource = inject(CombinedAlertDatasource);
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly globalCacheService = inject(GlobalCacheService);
  private readonly logger = inject(Logger);
  private readonly router = inject(Router);

  async canActivate({ paramMap }: ActivatedRouteSnapshot): Promise<UrlTree> {
    const address = await this.findAddress(paramMap.get('alertId') ?? '').catch((error: unknown) => {
      this.logger.error(describeError(error));
      return SITE_LIST;
    });
    return this.router.parseUrl(address);
  }

  private async findAddress(alertId: string) {
    const alerts = await firstValueFrom(this.combinedAlertDatasource.getOnce({ includeGlobalAlertInSite: true }));
    const alert = alerts?.getSortedAlertList().find(({ id }) => id === alertId);
    if (alert?.type !== AlertTypeEnum.YORB_TAKEOVER_REQUEST) return SITE_LIST;
    const sites = await firstValueFrom(this.siteDatasource.getOnce());
    if (this.globalCacheService.get(SiteList.NUMBER_OF_SITES_AS_ADMIN, 0) > 1) return hasScreen(TAKEOVERS) ? TAKEOVERS : SITE_LIST;
    const site = sites.getFirstSiteAsAdmin();
    return site ? sitePath(site.id, 'alert-details', alertId) : SITE_LIST;
  }
}
