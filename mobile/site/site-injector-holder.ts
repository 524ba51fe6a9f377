import { createEnvironmentInjector, EnvironmentInjector, inject, Injectable, ProviderToken } from '@angular/core';
import { GuardResult, Router } from '@angular/router';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { NotificationDisplayService, READ_FAILED_MESSAGE } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import { SchedulesDatasource } from '@common/schedules/schedules.datasource';
import { Site } from '@common/sites/site';
import { sitePath } from '@mobile/app/paths';
import { getNavigationOutcome } from '@mobile/shell/navigation-outcome';

import { ClientListService } from './client-list.service';
import { ConditionDetailsService } from './condition-details.service';
import { InventoryService } from './inventory.service';
import { NavigationService } from './navigation.service';
import { NetworkService } from './network.service';
import { SiteNavigationService } from './site-navigation.service';

/**
 * Services that hold the data of a site, such as lists, filters and selections. Each open site has its own instances,
 * which are destroyed when the site closes.
 */
export const SITE_SERVICES: (ProviderToken<unknown> & (new () => unknown))[] = [
  ApplicationContainerService,
  ClientListService,
  ConditionDetailsService,
  InventoryService,
  NavigationService,
  NetworkService,
  PoliciesDatasource,
  SchedulesDatasource,
];

interface OpenSite {
  site: Site;
  injector: EnvironmentInjector;
  /**
   * Counts what needs the services: the screen of the site, and the pending navigations to it. At 0, the services are
   * destroyed.
   */
  useCount: number;
  isShown: boolean;
}

/**
 * Creates the services of a site (`SITE_SERVICES`) when the user opens the site, and destroys them when the user
 * leaves. Guards get the services from here, because guards run before the screen of the site exists. While the user
 * changes from one site to another, both sites are open, each with its own services.
 */
@Injectable({ providedIn: 'root' })
export class SiteInjectorHolder {
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly router = inject(Router);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  /** The site that was entered last is at the end. */
  private readonly openSites: OpenSite[] = [];

  get injector(): EnvironmentInjector {
    return this.current.injector;
  }

  /** Opens the site for the current navigation. Closes it again if the navigation fails. */
  enter(site: Site) {
    const index = this.openSites.findIndex(open => open.site.id === site.id);
    const [open] = index < 0 ? [this.open(site)] : this.openSites.splice(index, 1);
    this.openSites.push(open);
    open.useCount++;
    // the site is selected before it opens: disable the page of the previous site, also for the keyboard and for screen
    // readers, because its changes would go to the new site
    const pages = this.openSites.length > 1 ? document.querySelector('ion-router-outlet') : null;
    pages?.setAttribute('inert', '');
    getNavigationOutcome(this.router).subscribe(() => {
      pages?.removeAttribute('inert');
      this.leave(open);
    });
  }

  /** Called by the screen of the site. Keeps the site open until the screen calls the returned function `leave`. */
  show() {
    const open = this.current;
    open.useCount++;
    open.isShown = true;
    return { injector: open.injector, leave: () => this.leave(open) };
  }

  /**
   * The result of a guard that can't open its page. If the user is already in the site, they stay on the current page.
   * Otherwise, the home page of the site opens.
   */
  denyNavigation(): GuardResult {
    if (!this.current.isShown) return this.router.parseUrl(sitePath(this.current.site.id, 'home'));
    // without a message, the user's tap would seem to do nothing
    this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
    return false;
  }

  private get current(): OpenSite {
    const open = this.openSites.at(-1);
    if (!open) throw new Error('No site is open');
    return open;
  }

  private open(site: Site): OpenSite {
    const providers = [...SITE_SERVICES, { provide: NavigationService, useClass: SiteNavigationService }];
    return {
      site,
      injector: createEnvironmentInjector(providers, this.environmentInjector),
      useCount: 0,
      isShown: false,
    };
  }

  private leave(open: OpenSite) {
    if (--open.useCount) return;
    const wasCurrent = open === this.current;
    this.openSites.splice(this.openSites.indexOf(open), 1);
    open.injector.destroy();
    if (!wasCurrent) return;
    // if the navigation to this site has failed, select the previous site again, which is still open
    if (this.openSites.length) this.selectedSiteService.setSelected(this.current.site);
    else this.selectedSiteService.clear();
  }
}
