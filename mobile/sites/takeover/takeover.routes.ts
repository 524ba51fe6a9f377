import { CanActivateFn, Routes } from '@angular/router';
import { SiteTakeoverGuard } from '@common/sites/site-takeover.guard';

import { alertRedirectGuard } from './alert-redirect.guard';
import { TAKEOVER } from './takeover';

const takeoverGuard: CanActivateFn = route => TAKEOVER.getInjector(route).get(SiteTakeoverGuard).canActivate();

/** The routes for alerts that belong to no site, such as the request of an organisation to manage the user's sites. */
export const takeoverRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/site-list' },
  { path: 'alerts/:alertId', canActivate: [alertRedirectGuard], children: [] },
  {
    path: 'msp-takeover',
    canActivate: [takeoverGuard],
    children: [
      {
        path: 'msp-takeover-acknowledgement',
        loadComponent: () => import('./acknowledgement.page').then(m => m.AcknowledgementPage),
      },
      { path: 'msp-takeover-add', loadComponent: () => import('./add.page').then(m => m.AddPage) },
      { path: '', pathMatch: 'full', redirectTo: 'msp-takeover-acknowledgement' },
    ],
  },
];
