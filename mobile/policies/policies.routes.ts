import { Routes } from '@angular/router';

export const policiesRoutes: Routes = [{ path: 'schedules', loadChildren: () => import('./schedules/schedules.routes').then(m => m.schedulesRoutes) }];
