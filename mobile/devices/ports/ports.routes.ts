import { mapToCanActivate, Routes } from '@angular/router';
import { EthernetPortSelectedGuard, TrunkPortSelectedGuard } from '@mobile/site/guards/port-selected.guards';
import { openAtOnce } from '@mobile/site/open-at-once';

const clientsAndDevices = {
  path: 'port-clients-and-devices',
  data: { title: 'forwarding-table.title' },
  loadChildren: () =>
    import('./port-clients-and-devices/port-clients-and-devices.routes').then(m => m.portClientsAndDevicesRoutes),
};

/** The pages of a port. They edit the same copy, and the first page saves the changes of all of them. */
export const ethernetPortRoutes: Routes = openAtOnce('port-details.title', [
  {
    path: ':id',
    canActivate: mapToCanActivate([EthernetPortSelectedGuard]),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'details' },
      {
        path: 'details',
        children: [
          { path: '', loadComponent: () => import('./port-details/port-details.page').then(m => m.PortDetailsPage) },
          {
            path: 'authentication-servers',
            loadComponent: () =>
              import('@mobile/guest-portal/authentication-servers/authentication-servers.page').then(
                m => m.AuthenticationServersPage,
              ),
          },
          {
            path: 'nas-ip',
            loadComponent: () => import('@mobile/guest-portal/nas-ip/nas-ip.page').then(m => m.NasIpPage),
          },
          {
            path: 'port-power-management',
            loadComponent: () =>
              import('./port-power-management/port-power-management.page').then(m => m.PortPowerManagementPage),
          },
          {
            path: 'port-power-management/power-schedule',
            loadChildren: () => import('../power-schedule/power-schedule.routes').then(m => m.powerScheduleRoutes),
          },
        ],
      },
      { path: 'authentication-servers', redirectTo: 'details/authentication-servers' },
      clientsAndDevices,
    ],
  },
]);

export const trunkPortRoutes: Routes = openAtOnce('link-aggregation-details.title', [
  {
    path: ':id',
    canActivate: mapToCanActivate([TrunkPortSelectedGuard]),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'details' },
      {
        path: 'details',
        loadComponent: () =>
          import('./link-aggregation-details/link-aggregation-details.page').then(m => m.LinkAggregationDetailsPage),
      },
      clientsAndDevices,
    ],
  },
]);
