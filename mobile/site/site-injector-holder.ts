import { createEnvironmentInjector, EnvironmentInjector, inject, Injectable, ProviderToken } from '@angular/core';
import { GuardResult, Router } from '@angular/router';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import { SchedulesDatasource } from '@common/schedules/schedules.datasource';
import { Site } from '@common/sites/site';
import { sitePath } from '@mobile/app/paths';

import { ClientListService } from './client-list.service';
import { ConditionDetailsService } from './condition-details.service';
import { InventoryService } from './inventory.service';
import { getNavigationOutcome } from './navigation-outcome';
import { NavigationService } from './navigation.service';
import { NetworkService } from './network.service';
import { SiteNavigationService } from './site-navigation.service';

/** Every site that is entered gets one of each; they end when it is left, with all lists, filters and selections. */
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
  /** Its screen, and each navigation on the way to it. */
  users: number;
  isShown: boolean;
}

/**
 * Reaches the services of the open site from outside its screen. They are there before the screen is: a link can lead
 * straight into an area, whose guards need them. While one site gives way to another, both have their own.
 */
@Injectable({ providedIn: 'root' })
export class SiteInjectorHolder {
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly router = inject(Router);
  private readonly selectedSiteService = inject(SelectedSiteService);
  /** The one entered last stands last. */
  private readonly openSites: OpenSite[] = [];

  get injector(): EnvironmentInjector {
    return this.current.injector;
  }

  /** For the navigation under way: once it has ended, the site's screen stands or the site is given up. */
  enter(site: Site) {
    const at = this.openSites.findIndex(open => open.site.id === site.id);
    const [open] = at < 0 ? [this.open(site)] : this.openSites.splice(at, 1);
    this.openSites.push(open);
    open.users++;
    getNavigationOutcome(this.router).subscribe(() => this.leave(open));
  }

  /** For the site's screen, from its start to its end. */
  show() {
    const open = this.current;
    open.users++;
    open.isShown = true;
    return { injector: open.injector, leave: () => this.leave(open) };
  }

  /** The answer of a guard that can't open its screen: whoever comes from outside has none to stay on, and is led to the site's first. */
  denyNavigation(): GuardResult {
    return this.current.isShown ? false : this.router.parseUrl(sitePath(this.current.site.id, 'home'));
  }

  private get current(): OpenSite {
    const open = this.openSites.at(-1);
    if (!open) throw new Error('No site is open');
    return open;
  }

  private open(site: Site): OpenSite {
    const providers = [...SITE_SERVICES, { provide: NavigationService, useClass: SiteNavigationService }];
    return { site, injector: createEnvironmentInjector(providers, this.environmentInjector), users: 0, isShown: false };
  }

  private leave(open: OpenSite) {
    if (--open.users) return;
    const wasCurrent = open === this.current;
    this.openSites.splice(this.openSites.indexOf(open), 1);
    open.injector.destroy();
    if (!wasCurrent) return;
    // a way into another site that ends early leaves the person on the screen of this one
    if (this.openSites.length) this.selectedSiteService.setSelected(this.current.site);
    else this.selectedSiteService.clear();
  }
}
