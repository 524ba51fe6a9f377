import { Routes } from '@angular/router';

import { deviceActionRoutes } from '../actions/actions.routes';
import { DeviceDetailsPage } from './device-details.page';

/** A device, and the screens that are opened from it. */
export const deviceDetailsRoutes: Routes = [{ path: '', pathMatch: 'full', component: DeviceDetailsPage }, ...deviceActionRoutes];
