import { Routes } from '@angular/router';

import { deviceActionRoutes } from '../actions/actions.routes';
import { switchToolsRoutes } from '../switch-tools.routes';
import { DeviceDetailsPage } from './device-details.page';

/** The screen of a device and its sub-pages. */
export const deviceDetailsRoutes: Routes = [
  { path: '', pathMatch: 'full', component: DeviceDetailsPage },
  { path: 'ethernet-port', loadChildren: () => import('../ports/ports.routes').then(m => m.ethernetPortRoutes) },
  { path: 'trunk-port', loadChildren: () => import('../ports/ports.routes').then(m => m.trunkPortRoutes) },
  ...deviceActionRoutes,
  ...switchToolsRoutes,
];
