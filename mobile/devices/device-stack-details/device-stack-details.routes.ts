import { Routes } from '@angular/router';

import { switchToolsRoutes } from '../switch-tools.routes';
import { DeviceStackDetailsPage } from './device-stack-details.page';

/** A stack, and the screens that are opened from it. */
export const deviceStackDetailsRoutes: Routes = [
  { path: '', pathMatch: 'full', component: DeviceStackDetailsPage },
  ...switchToolsRoutes,
];
