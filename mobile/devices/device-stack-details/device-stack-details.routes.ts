import { Routes } from '@angular/router';

import { stackActionRoutes } from '../actions/actions.routes';
import { switchToolsRoutes } from '../switch-tools.routes';
import { DeviceStackDetailsPage } from './device-stack-details.page';

/** The screen of a stack and its sub-pages. */
export const deviceStackDetailsRoutes: Routes = [
  { path: '', pathMatch: 'full', component: DeviceStackDetailsPage },
  ...stackActionRoutes,
  ...switchToolsRoutes,
];
