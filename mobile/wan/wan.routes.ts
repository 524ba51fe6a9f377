import { mapToCanActivate, Routes } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { permitted } from '@mobile/site/guards/permitted';
import { openAtOnce } from '@mobile/site/open-at-once';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

import { WanDetailsGuard } from './wan-details.guard';

/** The sub-pages of the editor, which are the same for new and existing connections. */
const partRoutes: Routes = [
  {
    path: 'ip-assignment',
    loadComponent: () => import('./wan-ip-assignment/wan-ip-assignment.page').then(m => m.WanIpAssignmentPage),
  },
  {
    path: 'network-assignment',
    loadComponent: () =>
      import('./wan-network-assignment/wan-network-assignment.page').then(m => m.WanNetworkAssignmentPage),
  },
];

const mayCreate = permitted(ApiSitePermission.NetworkCreateAll, 'tabs', 'network', NetworksRoutePathEnum.WAN);

/** The internet connections of the site. */
export const wanRoutes: Routes = [
  { path: 'list', loadComponent: () => import('./wan-list/wan-list.page').then(m => m.WanListPage) },
  ...openAtOnce({ title: 'network-overview.title-create-network', needs: [PermissionsService] }, [
    {
      path: 'create',
      canActivate: [mayCreate],
      children: [
        {
          path: '',
          pathMatch: 'full',
          loadComponent: () => import('./wan-create/wan-create.page').then(m => m.WanCreatePage),
        },
        ...partRoutes,
      ],
    },
  ]),
  {
    path: ':id',
    canActivate: mapToCanActivate([WanDetailsGuard]),
    children: [
      { path: 'overview', loadComponent: () => import('./wan-details/wan-details.page').then(m => m.WanDetailsPage) },
      ...partRoutes,
      { path: '**', redirectTo: 'overview' },
    ],
  },
  { path: '**', redirectTo: 'list' },
];
