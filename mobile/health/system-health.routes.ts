import { mapToCanActivate, Routes } from '@angular/router';

import { HealthEventDetailsGuard } from './health-event-details.guard';

/** How the site does and did, why, and what has happened on it. */
export const systemHealthRoutes: Routes = [
  { path: 'health-overview', loadComponent: () => import('./health-overview/health-overview.page').then(m => m.HealthOverviewPage) },
  { path: 'condition-details/:id', loadComponent: () => import('./condition-details/condition-details.page').then(m => m.HealthConditionDetailsPage) },
  { path: 'health-event-list', loadComponent: () => import('./health-event-list/health-event-list.page').then(m => m.HealthEventListPage) },
  {
    path: 'health-event-details/:id',
    canActivate: mapToCanActivate([HealthEventDetailsGuard]),
    loadComponent: () => import('./health-event-details/health-event-details.page').then(m => m.HealthEventDetailsPage),
  },
  { path: '**', redirectTo: 'health-overview' },
];
