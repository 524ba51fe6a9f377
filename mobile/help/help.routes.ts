import { Routes } from '@angular/router';

import {
  HelpAddDevicesManualPage,
  HelpAppPermissionsPage,
  HelpBluetoothPage,
  HelpCreateAccountPage,
  HelpCreateNetworkPage,
  HelpGettingReadyPage,
  HelpLocationPage,
  HelpLoginPage,
  HelpRegistrationFailedPage,
  HelpWelcomePage,
} from './plain-help.pages';

export const helpRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/site-list' },
  { path: 'help-welcome', component: HelpWelcomePage },
  { path: 'help-login', component: HelpLoginPage },
  { path: 'help-create-account', component: HelpCreateAccountPage },
  { path: 'help-registration-failed', component: HelpRegistrationFailedPage },
  { path: 'help-getting-ready', component: HelpGettingReadyPage },
  { path: 'help-create-network', component: HelpCreateNetworkPage },
  { path: 'help-location', component: HelpLocationPage },
  { path: 'help-app-permissions', component: HelpAppPermissionsPage },
  { path: 'help-bluetooth', component: HelpBluetoothPage },
  { path: 'help-add-devices-manual', component: HelpAddDevicesManualPage },
  {
    path: 'help-add-devices-camera',
    loadComponent: () =>
      import('./help-add-devices-camera/help-add-devices-camera.page').then(m => m.HelpAddDevicesCameraPage),
  },
  {
    path: 'help-add-devices-auto-discovery',
    loadComponent: () =>
      import('./help-add-devices-auto-discovery/help-add-devices-auto-discovery.page').then(
        m => m.HelpAddDevicesAutoDiscoveryPage,
      ),
  },
  {
    path: 'help-topology',
    loadComponent: () => import('./help-topology/help-topology.page').then(m => m.HelpTopologyPage),
  },
  {
    path: 'help-troubleshooting',
    loadComponent: () =>
      import('./help-troubleshooting/help-troubleshooting.page').then(m => m.HelpTroubleshootingPage),
  },
  { path: 'help-lights', loadComponent: () => import('./help-lights/help-lights.page').then(m => m.HelpLightsPage) },
  {
    path: 'help-power-options',
    loadComponent: () => import('./help-power-options/help-power-options.page').then(m => m.HelpPowerOptionsPage),
  },
  {
    path: 'help-and-support',
    loadComponent: () => import('./help-and-support/help-and-support.page').then(m => m.HelpAndSupportPage),
  },
];
