import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, mapToCanActivate, Router, Routes } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { isGoingBack } from '@mobile/site/navigation-outcome';

import { AddNewDevicesGuard } from '../wizard/add-new-devices.guard';
import { OpenWizard } from '../wizard/open-wizard';
import { permissionRoutes } from '../wizard/permission.routes';
import { hasBegun, WIZARD } from '../wizard/shared-by-wizard';

const isOpen = (route: ActivatedRouteSnapshot) => !!WIZARD.reach(route).get(OpenWizard).steps;

/** In a browser the way back leads through the pages of a wizard that has ended: not into an empty one. */
const isNotOver: CanActivateFn = route => !isGoingBack(inject(Router), inject(NavController)) || isOpen(route) || inject(Router).createUrlTree(['/site-list']);

const identification = { path: 'site-identification', canActivate: [isNotOver], loadComponent: () => import('./site-identification.page').then(m => m.SiteIdentificationPage) };

const laterSteps: Routes[number] = {
  path: '',
  canActivateChild: [isNotOver, hasBegun],
  children: [
    { path: 'add-device', loadComponent: () => import('./add-devices.page').then(m => m.AddDevicesPage) },
    { path: 'search-devices', loadComponent: () => import('../steps/search-devices.page').then(m => m.SearchDevicesPage) },
    ...permissionRoutes,
    { path: 'review-devices', canActivate: mapToCanActivate([AddNewDevicesGuard]), loadComponent: () => import('../steps/review-devices.page').then(m => m.ReviewDevicesPage) },
    { path: 'summary', loadComponent: () => import('./summary.page').then(m => m.SummaryPage) },
  ],
};

export const createSiteRoutes: Routes = [{ path: '', pathMatch: 'full', redirectTo: 'site-identification' }, identification, laterSteps, { path: '**', redirectTo: 'site-identification' }];

/** Without a site to clone there is nothing to identify: it is chosen first. */
const hasSource: CanActivateFn = route =>
  !!inject(Router).currentNavigation()?.extras.state?.['site'] || isOpen(route) || inject(Router).createUrlTree(['/clone-site/site-list']);

export const cloneSiteRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'site-identification' },
  { path: 'site-list', loadComponent: () => import('../clone-site/clone-site-list.page').then(m => m.CloneSiteListPage) },
  { ...identification, canActivate: [isNotOver, hasSource] },
  laterSteps,
  { path: '**', redirectTo: 'site-list' },
];
