import { mapToCanActivate, Routes } from '@angular/router';

import { SiteSelectedGuard } from './guards/site-selected.guard';
import { SitePage } from './site.page';

/**
 * The areas of a site, loaded on demand. Each has two URLs: one with the tab bar, and one without for links from other
 * pages.
 */
const areaRoutes: Routes = [
  { path: 'inventory', loadChildren: () => import('@mobile/devices/inventory.routes').then(m => m.inventoryRoutes) },
  {
    path: 'applications',
    loadChildren: () => import('@mobile/applications/applications.routes').then(m => m.applicationsRoutes),
  },
  { path: 'security', loadChildren: () => import('@mobile/security/security.routes').then(m => m.securityRoutes) },
  {
    path: 'system-health',
    loadChildren: () => import('@mobile/health/system-health.routes').then(m => m.systemHealthRoutes),
  },
  { path: 'network', loadChildren: () => import('@mobile/networks/networks.routes').then(m => m.networkRoutes) },
  { path: 'clients', loadChildren: () => import('@mobile/clients/clients.routes').then(m => m.clientsRoutes) },
  { path: 'policies', loadChildren: () => import('@mobile/policies/policies.routes').then(m => m.policiesRoutes) },
];

export const siteRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/site-list' },
  {
    path: ':id',
    component: SitePage,
    canActivate: mapToCanActivate([SiteSelectedGuard]),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'home' },
      { path: 'home', loadComponent: () => import('./home/home.page').then(m => m.HomePage) },
      {
        path: 'connectivity-test',
        loadChildren: () =>
          import('@mobile/health/connectivity-test/connectivity-test.routes').then(m => m.connectivityTestRoutes),
      },
      {
        path: 'administration',
        loadChildren: () =>
          import('@mobile/sites/administration/administration.routes').then(m => m.administrationRoutes),
      },
      {
        path: 'alerts-list',
        loadComponent: () => import('@mobile/alerts/alerts-list/alerts-list.page').then(m => m.AlertsListPage),
      },
      {
        path: 'alert-details/:id',
        loadComponent: () => import('@mobile/alerts/alert-details/alert-details.page').then(m => m.AlertDetailsPage),
      },
      // the steps of this wizard have no tab bar, and share their services only with pages below the same URL
      ...['tabs/inventory/extend-network', 'tabs/inventory/device-list/extend-network'].map(path => ({
        path,
        redirectTo: 'inventory/extend-network',
      })),
      {
        path: 'tabs',
        loadComponent: () => import('./tabs/selected-tab-bar.page').then(m => m.SelectedTabBarPage),
        // without an area, this URL has no page: treat it like an unknown URL, by redirecting to `/tabs`, which doesn't
        // exist
        children: [...areaRoutes, { path: '', pathMatch: 'full', redirectTo: '/tabs' }],
      },
      ...areaRoutes,
    ],
  },
];
