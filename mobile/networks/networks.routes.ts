import { mapToCanActivate, mapToCanDeactivate, Route, Routes } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { RadiusConfigTypeEnum } from '@common/guest-portal/radius-config-type-enum';
import { ApiSitePermission } from '@common/wire/access';
import { guestPortalAreaRoutes, guestPortalEditorRoutes } from '@mobile/guest-portal/guest-portal.routes';
import { WiredNetworksPollingGuard } from '@mobile/site/guards/area-polling.guards';
import { WiredNetworkSelectedGuard, WirelessNetworkSelectedGuard } from '@mobile/site/guards/network-selected.guards';
import { permitted } from '@mobile/site/guards/permitted';
import { openAtOnce } from '@mobile/site/open-at-once';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

import { findNetworkTitle } from './network-title';

const mayCreate = permitted(ApiSitePermission.NetworkCreateAll, 'tabs', 'network', NetworksRoutePathEnum.LAN);
const mayChange = permitted(ApiSitePermission.NetworkUpdateAll, 'tabs', 'network', NetworksRoutePathEnum.LAN);

/** The pages of the editor that are available for new and for existing wired networks. */
const wiredEditorRoutes: Routes = [
  {
    path: '',
    loadComponent: () =>
      import('./network-wired-overview/network-wired-overview.page').then(m => m.NetworkWiredOverviewPage),
  },
  {
    path: 'wired-network-security',
    loadComponent: () =>
      import('./network-wired-overview/wired-network-security.page').then(m => m.WiredNetworkSecurityPage),
  },
  {
    path: 'wired-network-access-control',
    loadComponent: () =>
      import('./network-wired-overview/wired-network-access-control.page').then(m => m.WiredNetworkAccessControlPage),
  },
  {
    path: 'wired-network-ip-assignment',
    data: { title: 'wired-network-ip-assignment.title' },
    loadComponent: () =>
      import('./network-wired-overview/wired-network-ip-assignment/wired-network-ip-assignment.page').then(
        m => m.WiredNetworkIpAssignmentPage,
      ),
  },
  {
    path: 'wired-network-options',
    loadComponent: () =>
      import('./network-wired-overview/wired-network-options.page').then(m => m.WiredNetworkOptionsPage),
  },
  {
    path: 'network-assignment',
    loadComponent: () => import('./network-wired-overview/network-assignment.page').then(m => m.NetworkAssignmentPage),
  },
  ...guestPortalEditorRoutes,
];

const ofNetwork = { configType: RadiusConfigTypeEnum.NETWORK };

const wirelessEditorRoutes: Routes = [
  {
    path: '',
    loadComponent: () =>
      import('./network-wireless-overview/network-wireless-overview.page').then(m => m.NetworkWirelessOverviewPage),
  },
  {
    path: 'network-ip-assignment',
    loadComponent: () =>
      import('./network-wireless-overview/network-ip-assignment.page').then(m => m.NetworkIpAssignmentPage),
  },
  {
    path: 'network-schedule',
    loadComponent: () => import('./network-wireless-overview/network-schedule.page').then(m => m.NetworkSchedulePage),
  },
  {
    path: 'network-schedule/network-schedule-variable-day/:dayId',
    loadComponent: () =>
      import('./network-wireless-overview/network-schedule-variable-day.page').then(
        m => m.NetworkScheduleVariableDayPage,
      ),
  },
  {
    path: 'network-wireless-options',
    loadComponent: () =>
      import('./network-wireless-overview/network-wireless-options.page').then(m => m.NetworkWirelessOptionsPage),
  },
  {
    path: 'network-wireless-assignment',
    loadComponent: () =>
      import('./network-wireless-overview/network-wireless-assignment.page').then(m => m.NetworkWirelessAssignmentPage),
  },
  {
    path: 'bandwidth-usage',
    loadComponent: () => import('./network-wireless-overview/bandwidth-usage.page').then(m => m.BandwidthUsagePage),
  },
  {
    path: 'authentication-servers',
    data: ofNetwork,
    loadComponent: () =>
      import('@mobile/guest-portal/authentication-servers/authentication-servers.page').then(
        m => m.AuthenticationServersPage,
      ),
  },
  {
    path: 'nas-ip',
    data: ofNetwork,
    loadComponent: () => import('@mobile/guest-portal/nas-ip/nas-ip.page').then(m => m.NasIpPage),
  },
  {
    path: 'wireless-network-access-control',
    loadComponent: () =>
      import('./network-wireless-overview/wireless-network-access-control/wireless-network-access-control.page').then(
        m => m.WirelessNetworkAccessControlPage,
      ),
  },
  {
    path: 'wireless-network-access-control/network-allowed-client-list',
    loadComponent: () =>
      import('./network-wireless-overview/wireless-network-access-control/network-allow-list.page').then(
        m => m.NetworkAllowListPage,
      ),
  },
  {
    path: 'wireless-network-access-control/network-allowed-client-list/network-extend-allow-list',
    loadComponent: () =>
      import('./network-wireless-overview/wireless-network-access-control/network-extend-allow-list.page').then(
        m => m.NetworkExtendAllowListPage,
      ),
  },
  {
    path: 'wireless-network-access-control/network-allowed-client-list/network-extend-allow-list-search',
    loadComponent: () =>
      import('./network-wireless-overview/wireless-network-access-control/network-extend-search-allow-list.page').then(
        m => m.NetworkExtendSearchAllowListPage,
      ),
  },
  ...guestPortalEditorRoutes,
];

const sharedServices = (isWired: boolean): Route => ({
  path: 'network-shared-services',
  data: { isWired },
  loadComponent: () => import('./network-shared-services.page').then(m => m.NetworkSharedServicesPage),
});

/**
 * The editor of an existing network. Contains additional pages, for example for DHCP reservations, which a new network
 * can't have.
 */
const storedWiredRoutes: Routes = [
  ...wiredEditorRoutes,
  ...openAtOnce({ title: 'wired-network-add-ip-reservation.title', needs: [PermissionsService] }, [
    {
      path: 'wired-network-ip-assignment/wired-network-add-ip-reservation',
      canActivate: [mayChange],
      loadComponent: () =>
        import('./network-wired-overview/wired-network-ip-assignment/wired-network-add-ip-reservation.page').then(
          m => m.WiredNetworkAddIpReservationPage,
        ),
    },
  ]),
  {
    path: 'wired-network-ip-assignment/wired-network-edit-ip-reservation/:reservationMac',
    loadComponent: () =>
      import('./network-wired-overview/wired-network-ip-assignment/wired-network-edit-ip-reservation.page').then(
        m => m.WiredNetworkEditIpReservationPage,
      ),
  },
  sharedServices(true),
];
const storedWirelessRoutes: Routes = [
  ...wirelessEditorRoutes,
  sharedServices(false),
  {
    path: 'network-effective-schedule',
    loadComponent: () =>
      import('./network-wireless-overview/network-effective-schedule.page').then(m => m.NetworkEffectiveSchedulePage),
  },
];

/**
 * Restricts the routes to users who can create networks. The pages of the guest portal are an exception, because the
 * guest portal belongs to the site, and every user can view it.
 */
const ofNewNetwork = (editor: Routes): Routes =>
  editor.map(route => (guestPortalEditorRoutes.includes(route) ? route : { ...route, canActivate: [mayCreate] }));

/** All pages about networks. The networks are polled while any of these pages is open. */
export const networkRoutes: Routes = [
  {
    path: '',
    canActivate: mapToCanActivate([WiredNetworksPollingGuard]),
    canDeactivate: mapToCanDeactivate([WiredNetworksPollingGuard]),
    children: [
      {
        path: NetworksRoutePathEnum.LAN,
        loadComponent: () => import('./network-list/networks-list.page').then(m => m.NetworksListPage),
      },
      { path: NetworksRoutePathEnum.WAN, loadChildren: () => import('@mobile/wan/wan.routes').then(m => m.wanRoutes) },
      {
        path: NetworksRoutePathEnum.WAN_REDUNDANCY,
        loadComponent: () => import('@mobile/wan/wan-redundancy/wan-redundancy.page').then(m => m.WanRedundancyPage),
      },
      ...openAtOnce(
        { title: 'network-overview.title-create-network', needs: [CapabilitiesService, PermissionsService] },
        [
          {
            path: NetworksRoutePathEnum.WIRELESS_OVERVIEW,
            canActivate: mapToCanActivate([WirelessNetworkSelectedGuard]),
            children: ofNewNetwork(wirelessEditorRoutes),
          },
          {
            path: NetworksRoutePathEnum.WIRED_OVERVIEW,
            canActivate: mapToCanActivate([WiredNetworkSelectedGuard]),
            children: ofNewNetwork(wiredEditorRoutes),
          },
        ],
      ),
      ...openAtOnce({ title: findNetworkTitle, needs: [CapabilitiesService] }, [
        {
          path: `${NetworksRoutePathEnum.WIRELESS_OVERVIEW}/:networkId`,
          canActivate: mapToCanActivate([WirelessNetworkSelectedGuard]),
          children: storedWirelessRoutes,
        },
        {
          path: `${NetworksRoutePathEnum.WIRED_OVERVIEW}/:networkId`,
          canActivate: mapToCanActivate([WiredNetworkSelectedGuard]),
          children: storedWiredRoutes,
        },
      ]),
      {
        path: 'shared-services',
        loadComponent: () => import('./shared-services.page').then(m => m.SharedServicesPage),
      },
      ...guestPortalAreaRoutes,
      { path: '**', redirectTo: NetworksRoutePathEnum.LAN },
    ],
  },
];
