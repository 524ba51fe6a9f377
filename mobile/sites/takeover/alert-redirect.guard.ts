import { inject } from '@angular/core';
import { CanActivateFn, Router, UrlTree } from '@angular/router';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { SiteDatasource } from '@common/sites/site.datasource';
import { sitePath } from '@mobile/app/paths';
import { catchError, map, Observable, of, switchMap } from 'rxjs';

/**
 * Guard for the URL of an alert that belongs to no site. Redirects to the page where the user can respond to the alert,
 * or to the list of sites if there is no such page.
 */
export const alertRedirectGuard: CanActivateFn = ({ paramMap }): Observable<UrlTree> => {
  const router = inject(Router);
  const siteDatasource = inject(SiteDatasource);
  const alertId = paramMap.get('alertId') ?? '';
  const findTakeover = siteDatasource.getOnce().pipe(
    map(sites => {
      const site = sites.getFirstSiteAsAdmin();
      if (!site) return '/site-list';
      // if the user has only one site, the takeover request is also among the alerts of this site
      return sites.getNbOfSites() === 1 ? sitePath(site.id, 'alert-details', alertId) : '/administration/msp-takeover';
    }),
  );
  return inject(CombinedAlertDatasource)
    .getOnce({ includeGlobalAlertInSite: true })
    .pipe(
      map(alerts => alerts?.getSortedAlertList().find(({ id }) => id === alertId)),
      map(alert => alert?.type === AlertTypeEnum.YORB_TAKEOVER_REQUEST),
      switchMap(isTakeover => (isTakeover ? findTakeover : of('/site-list'))),
      catchError(() => of('/site-list')),
      map(address => router.parseUrl(address)),
    );
};
