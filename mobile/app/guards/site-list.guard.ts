import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { SelectedAccountDetailsService } from '@common/account/selected-account-details.service';
import { UsersDatasource } from '@common/account/users.datasource';
import { ConnectivityIssueService, RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Logger } from '@common/core/logger';
import { SiteDatasource } from '@common/sites/site.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { getNavigationOutcome } from '@mobile/shell/navigation-outcome';
import { catchError, defaultIfEmpty, filter, forkJoin, map, merge, Observable, of, takeUntil, timer } from 'rxjs';

import { injectStartTimeout } from './start-timeout';

const TIMEOUT_MS = 10_000;

/** Guard of the site list: opens the site directly if the user has exactly one. */
@Injectable({ providedIn: 'root' })
export class SiteListGuard {
  private readonly startTimeout = injectStartTimeout();
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly usersDatasource = inject(UsersDatasource);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly selectedAccountDetailsService = inject(SelectedAccountDetailsService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);

  /** Returns an observable, not a promise: the router cancels it if the user opens another page, perhaps of a site. */
  canActivate(): Observable<boolean> {
    const reading = forkJoin({
      sites: this.siteDatasource.getOnceRecent(),
      users: this.usersDatasource.getOnceRecent(),
    });
    return reading.pipe(
      takeUntil(this.getTimeout()),
      map(({ sites, users }) => {
        this.selectedAccountDetailsService.setSelected(users.user);
        const site = sites.getFirstSite();
        if (sites.getNbOfSites() !== 1 || !site) {
          this.logger.debug(`${sites.getNbOfSites()} site found.`);
          this.leaveSite();
          return true;
        }
        this.logger.debug('One site found, moving to home page');
        this.selectedSiteService.setSelected(site);
        this.navController.navigateRoot(sitePath(site.id));
        return false;
      }),
      defaultIfEmpty(true),
      catchError(() => of(true)),
    );
  }

  /**
   * Deselects the current site. Selects the site again if the list doesn't open, for example because the user goes
   * back.
   */
  private leaveSite() {
    const site = this.selectedSiteService.getSelected();
    this.selectedSiteService.clearSelected();
    getNavigationOutcome(this.router).subscribe(isReached => isReached || this.selectedSiteService.setSelected(site));
  }

  /**
   * Emits when the guard should stop waiting and open the site list. Without a connection, the list shows the error and
   * retries.
   */
  private getTimeout() {
    const issues = this.connectivityIssueService.getConnectivityIssueObservable();
    return merge(
      issues.pipe(filter(issue => issue === RequestErrorEnum.HOST_UNREACHABLE)),
      timer(TIMEOUT_MS),
      this.startTimeout,
    );
  }
}
