import { mapToCanActivate, Routes } from '@angular/router';

import { ThreatDetailsGuard, ThreatExceptionDetailsGuard } from './threat-details.guards';

/** Detected threats, the user's exceptions, and the firewall. */
export const securityRoutes: Routes = [
  { path: 'threat-list', loadComponent: () => import('./threat-list/threat-list.page').then(m => m.ThreatListPage) },
  {
    path: 'threat-overview/:id',
    canActivate: mapToCanActivate([ThreatDetailsGuard]),
    loadComponent: () => import('./threat-overview/threat-overview.page').then(m => m.ThreatOverviewPage),
  },
  {
    path: 'threat-exceptions-list',
    loadComponent: () =>
      import('./threat-exception-list/threat-exception-list.page').then(m => m.ThreatExceptionListPage),
  },
  {
    path: 'threat-exception-overview/:id',
    canActivate: mapToCanActivate([ThreatExceptionDetailsGuard]),
    loadComponent: () =>
      import('./threat-exception-overview/threat-exception-overview.page').then(m => m.ThreatExceptionOverviewPage),
  },
  {
    path: 'threat-management',
    loadComponent: () =>
      import('./threat-management/threat-management.page').then(m => m.ThreatManagementPageComponent),
  },
  {
    path: 'firewall',
    loadComponent: () => import('./internet-firewall/internet-firewall.page').then(m => m.InternetFirewallPage),
  },
  { path: '**', redirectTo: 'threat-list' },
];
