import { CanActivateFn, Routes } from '@angular/router';

import { permissionRoutes } from '../wizard/permission.routes';
import { wizardStartedGuard, wizardNotFinishedGuard } from '../wizard/shared-by-wizard';
import { replaceAddNewDeviceGuard, replaceGatewayNewDeviceGuard } from './replace-new-device.guard';

/** The routes of a replacement. Only the first pages depend on the type of device. */
const replacementRoutes = (start: Routes[number], ...searchGuards: CanActivateFn[]): Routes => [
  { path: '', canActivate: [wizardNotFinishedGuard], ...start },
  {
    path: '',
    canActivateChild: [wizardNotFinishedGuard, wizardStartedGuard],
    children: [
      {
        path: 'replace-add-new-device',
        canActivate: searchGuards,
        loadComponent: () => import('./replace-add-new-device.page').then(m => m.ReplaceAddNewDevicePage),
      },
      {
        path: 'replace-device-configuration',
        loadComponent: () => import('./replace-device-configuration.page').then(m => m.ReplaceDeviceConfigurationPage),
      },
      {
        path: 'replace-device-configured',
        loadComponent: () => import('./end.pages').then(m => m.ReplaceDeviceConfiguredPage),
      },
      { path: 'replace-device-error', loadComponent: () => import('./end.pages').then(m => m.ReplaceDeviceErrorPage) },
      ...permissionRoutes,
    ],
  },
];

export const replaceDeviceRoutes = replacementRoutes(
  { pathMatch: 'full', loadComponent: () => import('./start.pages').then(m => m.ReplaceDevicePage) },
  replaceAddNewDeviceGuard,
);
export const replaceGatewayRoutes = replacementRoutes(
  { pathMatch: 'full', loadComponent: () => import('./start.pages').then(m => m.ReplaceGatewayPage) },
  replaceGatewayNewDeviceGuard,
);
export const replaceStackDeviceRoutes = replacementRoutes({
  pathMatch: 'full',
  loadComponent: () => import('./start.pages').then(m => m.ReplaceDeviceStackPage),
});
