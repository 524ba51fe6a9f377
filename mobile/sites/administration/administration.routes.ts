import { Routes } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { permitted } from '@mobile/site/guards/permitted';
import { openAtOnce } from '@mobile/site/open-at-once';

import { hasRoomForAccount } from './accounts/room-for-account';

export const administrationRoutes: Routes = [
  { path: '', loadComponent: () => import('./administration.page').then(m => m.AdministrationPage) },
  ...openAtOnce(
    { title: 'administration-add-account.title-regular', needs: [CapabilitiesService, PermissionsService] },
    [
      {
        path: 'administration-add-account',
        canActivate: [
          permitted(ApiSitePermission.AdministrationExecuteAddAccount, 'administration'),
          hasRoomForAccount,
        ],
        loadComponent: () => import('./accounts/add-account.page').then(m => m.AdministrationAddAccountPage),
      },
    ],
  ),
  {
    path: 'administration-change-role/:id',
    loadComponent: () => import('./accounts/change-role.page').then(m => m.AdministrationChangeRolePage),
  },
  {
    path: 'administration-remove-access/:id',
    loadComponent: () => import('./accounts/remove-access.page').then(m => m.AdministrationRemoveAccessPage),
  },
  {
    path: 'administration-transfer-access/:id',
    loadComponent: () => import('./accounts/transfer-access.page').then(m => m.AdministrationTransferAccessPage),
  },
  ...openAtOnce({ title: 'administration-delete-site.title-regular', needs: [PermissionsService] }, [
    {
      path: 'delete-site',
      canActivate: [permitted(ApiSitePermission.SitesDeleteAll, 'administration')],
      loadComponent: () => import('./delete-site/delete-site.page').then(m => m.AdministrationDeleteSitePage),
    },
  ]),
  { path: 'location', loadComponent: () => import('./location/location.page').then(m => m.LocationPage) },
  ...openAtOnce({ title: 'technical-support.title', needs: [PermissionsService] }, [
    {
      path: 'site-support',
      canActivate: [permitted(ApiSitePermission.AdministrationExecuteGenerateSupportToken, 'administration')],
      loadComponent: () => import('./site-support/site-support.page').then(m => m.SiteSupportPage),
    },
  ]),
  {
    path: 'software-update',
    loadComponent: () => import('./software-update/software-update.page').then(m => m.SoftwareUpdatePage),
  },
  { path: '**', redirectTo: '' },
];
