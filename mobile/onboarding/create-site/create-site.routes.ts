import { inject } from '@angular/core';
import { CanActivateFn, mapToCanActivate, Router, Routes } from '@angular/router';
import { redirectIfFinished } from '@mobile/site/guards/wizard.guards';

import { AddNewDevicesGuard } from '../wizard/add-new-devices.guard';
import { permissionRoutes } from '../wizard/permission.routes';
import { wizardStartedGuard, isWizardOpen } from '../wizard/shared-by-wizard';

const notFinishedGuard = redirectIfFinished(isWizardOpen, '/site-list');

const identification = {
  path: 'site-identification',
  canActivate: [notFinishedGuard],
  loadComponent: () => import('./site-identification.page').then(m => m.SiteIdentificationPage),
};

const laterSteps: Routes[number] = {
  path: '',
  canActivateChild: [notFinishedGuard, wizardStartedGuard],
  children: [
    { path: 'add-device', loadComponent: () => import('./add-devices.page').then(m => m.AddDevicesPage) },
    {
      path: 'search-devices',
      loadComponent: () => import('../steps/search-devices.page').then(m => m.SearchDevicesPage),
    },
    ...permissionRoutes,
    {
      path: 'review-devices',
      canActivate: mapToCanActivate([AddNewDevicesGuard]),
      loadComponent: () => import('../steps/review-devices.page').then(m => m.ReviewDevicesPage),
    },
    { path: 'summary', loadComponent: () => import('./summary.page').then(m => m.SummaryPage) },
  ],
};

export const createSiteRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'site-identification' },
  identification,
  laterSteps,
  { path: '**', redirectTo: 'site-identification' },
];

/** Redirects to the list of sites if no site to clone has been selected. */
const hasSource: CanActivateFn = route =>
  !!inject(Router).currentNavigation()?.extras.state?.['site'] ||
  isWizardOpen(route) ||
  inject(Router).createUrlTree(['/clone-site/site-list']);

export const cloneSiteRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'site-identification' },
  {
    path: 'site-list',
    loadComponent: () => import('../clone-site/clone-site-list.page').then(m => m.CloneSiteListPage),
  },
  { ...identification, canActivate: [notFinishedGuard, hasSource] },
  laterSteps,
  { path: '**', redirectTo: 'site-list' },
];
