import { Routes } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { permitted } from '@mobile/site/guards/permitted';
import { openAtOnce } from '@mobile/site/open-at-once';
import { PoliciesRoutePathEnum, SchedulesRoutePathEnum, ScheduleStepRoutePathEnum } from '@mobile/site/route-paths';

import { scheduleDetailsGuard } from './schedule/schedule-editor';

const scheduleRoutes: Routes = [
  {
    path: ScheduleStepRoutePathEnum.IDENTIFICATION,
    loadComponent: () => import('./schedule/schedule-identification.page').then(m => m.ScheduleIdentificationPage),
  },
  {
    path: ScheduleStepRoutePathEnum.VARIABLE_DAY,
    loadComponent: () => import('./schedule/schedule-variable-day.component').then(m => m.ScheduleVariableDayComponent),
  },
  { path: '**', redirectTo: ScheduleStepRoutePathEnum.IDENTIFICATION },
];

const mayCreate = permitted(
  ApiSitePermission.SchedulesCreateAll,
  'tabs',
  'policies',
  PoliciesRoutePathEnum.SCHEDULES,
  SchedulesRoutePathEnum.LIST,
);

export const schedulesRoutes: Routes = [
  {
    path: SchedulesRoutePathEnum.LIST,
    loadComponent: () => import('./schedule-list/schedule-list.page').then(m => m.ScheduleListPage),
  },
  ...openAtOnce({ title: 'schedules.create.title', needs: [PermissionsService] }, [
    { path: SchedulesRoutePathEnum.CREATE, canActivate: [mayCreate], children: scheduleRoutes },
  ]),
  { path: `${SchedulesRoutePathEnum.DETAILS}/:id`, canActivate: [scheduleDetailsGuard], children: scheduleRoutes },
  { path: '**', redirectTo: SchedulesRoutePathEnum.LIST },
];
