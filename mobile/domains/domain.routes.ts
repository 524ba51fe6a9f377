import { mapToCanActivate, Routes } from '@angular/router';

import { DomainSelectedGuard } from './domain-selected.guard';

export const domainRoutes: Routes = [
  { path: 'overview', loadComponent: () => import('./domain-list/domain-list.page').then(m => m.DomainListPage) },
  {
    path: ':id',
    canActivate: mapToCanActivate([DomainSelectedGuard]),
    loadComponent: () => import('./domain.page').then(m => m.DomainPage),
    children: [
      { path: 'home', loadComponent: () => import('./domain-home/domain-home.page').then(m => m.DomainHomePage) },
      {
        path: 'administration',
        loadComponent: () => import('./domain-management/domain-management.page').then(m => m.DomainManagementPage),
      },
      {
        path: 'domain-delete',
        loadComponent: () => import('./domain-delete/domain-delete.page').then(m => m.DomainDeletePage),
      },
      {
        path: 'main-site',
        loadComponent: () => import('./main-site/domain-main-site.page').then(m => m.DomainMainSitePage),
      },
      {
        path: 'site-connections',
        loadChildren: () => import('./site-connections/site-connections.routes').then(m => m.siteConnectionsRoutes),
      },
      {
        path: 'policies',
        loadChildren: () => import('@mobile/policies/domain/domain-policies.routes').then(m => m.domainPoliciesRoutes),
      },
      {
        path: 'alerts-list',
        loadComponent: () => import('@mobile/alerts/alerts-list/alerts-list.page').then(m => m.AlertsListPage),
      },
      {
        path: 'alert-details/:id',
        loadComponent: () => import('@mobile/alerts/alert-details/alert-details.page').then(m => m.AlertDetailsPage),
      },
      { path: '**', redirectTo: 'home' },
    ],
  },
  { path: '**', redirectTo: 'overview' },
];
