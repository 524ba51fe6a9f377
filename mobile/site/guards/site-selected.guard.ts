import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, RouterStateSnapshot } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { EntityDetailsGuard } from '@common/backend/entity-details.guard';
import { READ_FAILED_MESSAGE } from '@common/backend/notification-display.service';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { SecurityThreatConfigurationDatasource } from '@common/security/security-threat-configuration.datasource';
import { DashboardDatasource } from '@common/sites/dashboard.datasource';
import { Site } from '@common/sites/site';
import { SiteList } from '@common/sites/site-list';
import { SiteDatasource } from '@common/sites/site.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { ThemingService } from '@mobile/shell/theming.service';
import {
  defer,
  finalize,
  first,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  switchMap,
  tap,
  timeout,
  timer,
} from 'rxjs';

import { SiteInjectorHolder } from '../site-injector-holder';
import { prefetch } from './prefetch';

/** A spinner appears if a site takes longer than this to load. */
const SPINNER_DELAY_MS = 500;
/** The delay of low-priority polling, so that a slow phone can show the home page first. */
const HOME_PAGE_DELAY_MS = 400;
/** The site list opens if a site takes longer than this to load. */
const SITE_TIMEOUT_MS = 30_000;

/**
 * Guard that selects the site of the URL before any page of the site opens. Denies sites that the user can't access or
 * that this version doesn't support.
 */
@Injectable({ providedIn: 'root' })
export class SiteSelectedGuard extends EntityDetailsGuard<Site, SiteList> {
  protected readonly datasource = inject(SiteDatasource);
  protected readonly selectedEntityService = inject<SelectedSiteService<Site, SiteList>>(SelectedSiteService);
  protected override readonly pagesNeedEntity = true;
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);
  private readonly navController = inject(NavController);
  private readonly themingService = inject(ThemingService);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly dashboardDatasource = inject(DashboardDatasource);
  private readonly securityThreatConfigurationDatasource = inject(SecurityThreatConfigurationDatasource);

  override canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): Observable<GuardResult> {
    this.logger.debug('SiteSelectedGuard::canActivate');
    // a link can open a site before the application has initialized the capabilities
    this.capabilitiesService.init();
    return super.canActivate(route, state).pipe(
      switchMap(() => this.selectedEntityService.getContainerObservable()),
      first(),
      switchMap(sites => this.admit(sites)),
      timeout({ first: SITE_TIMEOUT_MS, with: () => this.handleTimeout() }),
      this.withSpinner(),
    );
  }

  verifySiteCompatibility(numberOfSites: number): Observable<boolean> {
    // don't wait for a refresh: without a connection, the user couldn't go back from a help page to this site
    const known = this.capabilitiesService.isKnown()
      ? of(true)
      : this.capabilitiesService.isCapabilitiesInitializedObservable();
    return known.pipe(
      first(),
      map(() => {
        if (!this.capabilitiesService.isSiteIncompatible) return true;
        void this.explainIncompatibility(numberOfSites);
        return false;
      }),
    );
  }

  protected override onEntityLostReRoute() {
    void this.navController.navigateRoot('/site-list');
  }

  private admit(sites?: SiteList): Observable<boolean> {
    const site = sites?.getEntity(this.routeId);
    if (!sites || !site) {
      this.logger.info(`SiteId: ${this.routeId} not found`);
      void this.navController.navigateRoot('/site-list');
      return of(false);
    }
    this.selectedEntityService.setSelected(site);
    // enter before the check, which waits for a response: if the navigation is cancelled meanwhile, the previous site
    // is selected again
    this.siteInjectorHolder.enter(site);
    this.prefetchHomeData();
    const verdict = this.verifySiteCompatibility(sites.getNbOfSites()).pipe(
      tap(isCompatible => isCompatible || this.selectedEntityService.clearSelected()),
    );
    // open the home page at once, without waiting for the check: if the site turns out to be incompatible, the user is
    // redirected afterwards
    if (this.isHomeNext()) verdict.subscribe();
    return (this.isHomeNext() ? of(true) : verdict).pipe(
      tap(isAdmitted => isAdmitted && this.themingService.enableLightTheme()),
    );
  }

  /**
   * Opens a page that explains that the site is incompatible. Going back from there opens the list of sites. If the
   * user has only this site, there is no page to go back to.
   */
  private async explainIncompatibility(numberOfSites: number) {
    const state = { isAboutSite: true };
    if (numberOfSites === 1) return this.navController.navigateRoot('/incompatible-software', { state });
    if (this.isHomeNext()) await this.navController.navigateRoot('/site-list');
    return this.navController.navigateForward('/incompatible-software', { state });
  }

  /** Requests the data of the home page before the page is created. */
  private prefetchHomeData() {
    if (!this.isHomeNext()) return;
    RestDatasource.delayLowPriorityPolling(HOME_PAGE_DELAY_MS);
    prefetch(this.router, this.dashboardDatasource);
    prefetch(this.router, this.securityThreatConfigurationDatasource);
  }

  private isHomeNext() {
    return this.route.firstChild?.routeConfig?.path === 'home';
  }

  private handleTimeout(): Observable<boolean> {
    this.logger.error(`Site ${this.routeId} could not be loaded in time`);
    this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
    void this.navController.navigateRoot('/site-list');
    return of(false);
  }

  /** Shows a spinner if the site loads slowly. Hides it before the page opens, because the page may show its own. */
  private withSpinner<T>(): MonoTypeOperatorFunction<T> {
    return source =>
      defer(() => {
        const slow = timer(SPINNER_DELAY_MS).subscribe(
          () => void this.loadingSpinnerService.present('global-common.loading'),
        );
        const end = () => {
          slow.unsubscribe();
          return this.loadingSpinnerService.dismiss();
        };
        return source.pipe(
          switchMap(async result => {
            await end();
            return result;
          }),
          finalize(() => void end()),
        );
      });
  }
}
