import { mapToCanActivate, Routes } from '@angular/router';

import { AddNewDevicesGuard } from '../wizard/add-new-devices.guard';
import { permissionRoutes } from '../wizard/permission.routes';
import { wizardStartedGuard, wizardNotFinishedGuard } from '../wizard/shared-by-wizard';

export const extendNetworkRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'add-new-devices' },
  {
    path: '',
    canActivateChild: [wizardNotFinishedGuard],
    children: [
      { path: 'add-new-devices', loadComponent: () => import('./extend-network.page').then(m => m.ExtendNetworkPage) },
      {
        path: 'extend-network-assistance',
        loadComponent: () => import('./assistant.pages').then(m => m.ExtendAssistantPage),
      },
      {
        path: 'extend-assistant-air',
        loadComponent: () => import('./assistant.pages').then(m => m.ExtendAssistantAirPage),
      },
      {
        path: 'extend-assistant-ap-placement',
        loadComponent: () => import('./assistant.pages').then(m => m.ExtendAssistantApPlacementPage),
      },
      {
        path: 'extend-assistant-wired',
        loadComponent: () => import('./assistant.pages').then(m => m.ExtendAssistantWiredPage),
      },
    ],
  },
  {
    path: '',
    canActivateChild: [wizardNotFinishedGuard, wizardStartedGuard],
    children: [
      {
        path: 'search-devices',
        loadComponent: () => import('../steps/search-devices.page').then(m => m.SearchDevicesPage),
      },
      {
        path: 'review-devices',
        canActivate: mapToCanActivate([AddNewDevicesGuard]),
        loadComponent: () => import('../steps/review-devices.page').then(m => m.ReviewDevicesPage),
      },
      ...permissionRoutes,
    ],
  },
  { path: '**', redirectTo: 'add-new-devices' },
];
