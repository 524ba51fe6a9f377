import { Routes } from '@angular/router';

import { stackActionRoutes } from '../actions/actions.routes';
import { switchToolsRoutes } from '../switch-tools.routes';
import { DeviceStackDetailsPage } from './device-stack-details.page';

/** A stack, and the screens that are opened from it. */
export const deviceStackDetailsRoutes: Routes = [
  { path: '', pathMatch: 'full', component: DeviceStackDetailsPage },
  ...stackActionRoutes,
  ...switchToolsRoutes,
];
