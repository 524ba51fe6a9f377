import { inject } from '@angular/core';
import { CanActivateFn, mapToCanActivate, Routes } from '@angular/router';
import { ConditionDetailsService } from '@mobile/site/condition-details.service';
import { MissingInSiteService } from '@mobile/site/guards/missing-in-site.service';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';
import { first, map } from 'rxjs';

import { HealthEventDetailsGuard } from './health-event-details.guard';

/**
 * Guard of the page about a health condition. Redirects to the overview if no condition is selected, for example after
 * a reload.
 */
const isConditionSelected: CanActivateFn = () => {
  const missingInSiteService = inject(MissingInSiteService);
  const condition = inject(SiteInjectorHolder).injector.get(ConditionDetailsService).getSelectedCondition$();
  return condition.pipe(
    first(),
    map(selected => !!selected || missingInSiteService.denyNavigation('tabs/system-health/health-overview')),
  );
};

/** The current and past health of the site, its problems and its events. */
export const systemHealthRoutes: Routes = [
  {
    path: 'health-overview',
    loadComponent: () => import('./health-overview/health-overview.page').then(m => m.HealthOverviewPage),
  },
  {
    path: 'condition-details/:id',
    canActivate: [isConditionSelected],
    loadComponent: () => import('./condition-details/condition-details.page').then(m => m.HealthConditionDetailsPage),
  },
  {
    path: 'health-event-list',
    loadComponent: () => import('./health-event-list/health-event-list.page').then(m => m.HealthEventListPage),
  },
  {
    path: 'health-event-details/:id',
    canActivate: mapToCanActivate([HealthEventDetailsGuard]),
    loadComponent: () => import('./health-event-details/health-event-details.page').then(m => m.HealthEventDetailsPage),
  },
  { path: '**', redirectTo: 'health-overview' },
];
