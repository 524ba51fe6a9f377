import { ActivatedRouteSnapshot, Routes } from '@angular/router';
import { redirectIfNotStarted, redirectIfFinished } from '@mobile/site/guards/wizard.guards';

import { ADD_SITE_EDITOR, AddSiteFormEditionService } from './add-site/add-site-editor';
import { mayAddSiteGuard } from './add-site/may-add-site';
import { SiteConnectionStepEnum } from './add-site/site-connection-step-enum';

const isOpen = (route: ActivatedRouteSnapshot) =>
  ADD_SITE_EDITOR.getInjector(route).get(AddSiteFormEditionService).isInitialized;
const notFinishedGuard = redirectIfFinished(isOpen, '../../overview');

export const siteConnectionsRoutes: Routes = [
  { path: 'overview', loadComponent: () => import('./site-connections.page').then(m => m.DomainSiteConnectionsPage) },
  {
    path: 'add-site-connection',
    canActivate: [mayAddSiteGuard],
    children: [
      {
        path: SiteConnectionStepEnum.DOMAIN_CONNECTED_SITE,
        canActivate: [notFinishedGuard],
        loadComponent: () => import('./add-site/connected-site.page').then(m => m.DomainAddSiteConnectionSitePage),
      },
      {
        path: SiteConnectionStepEnum.DOMAIN_NETWORK_ASSIGNMENT,
        canActivate: [notFinishedGuard, redirectIfNotStarted(isOpen)],
        loadComponent: () =>
          import('./add-site/network-assignment.page').then(m => m.DomainAddSiteNetworkAssignmentPage),
      },
      { path: '**', redirectTo: SiteConnectionStepEnum.DOMAIN_CONNECTED_SITE },
    ],
  },
  {
    path: ':id',
    loadComponent: () => import('./site-connection-details.page').then(m => m.DomainSiteConnectionsDetailsPage),
  },
  { path: '**', redirectTo: 'overview' },
];
