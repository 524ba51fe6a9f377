import { mapToCanActivate, mapToCanDeactivate, Routes } from '@angular/router';
import { guestPortalAreaRoutes, guestPortalEditorRoutes } from '@mobile/guest-portal/guest-portal.routes';
import { WiredNetworksPollingGuard } from '@mobile/site/guards/area-polling.guards';
import { WiredNetworkSelectedGuard, WirelessNetworkSelectedGuard } from '@mobile/site/guards/network-selected.guards';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

/** The pages of one editor share its network, that of a new one too. */
const wiredEditorRoutes: Routes = [
  { path: '', loadComponent: () => import('./network-wired-overview/network-wired-overview.page').then(m => m.NetworkWiredOverviewPage) },
  { path: 'wired-network-security', loadComponent: () => import('./network-wired-overview/wired-network-security.page').then(m => m.WiredNetworkSecurityPage) },
  { path: 'wired-network-options', loadComponent: () => import('./network-wired-overview/wired-network-options.page').then(m => m.WiredNetworkOptionsPage) },
  ...guestPortalEditorRoutes,
];

const wirelessEditorRoutes: Routes = [...guestPortalEditorRoutes];

/** The networks are read for as long as any of these is open. */
export const networkRoutes: Routes = [
  {
    path: '',
    canActivate: mapToCanActivate([WiredNetworksPollingGuard]),
    canDeactivate: mapToCanDeactivate([WiredNetworksPollingGuard]),
    children: [
      { path: NetworksRoutePathEnum.WAN, loadChildren: () => import('@mobile/wan/wan.routes').then(m => m.wanRoutes) },
      { path: NetworksRoutePathEnum.WAN_REDUNDANCY, loadComponent: () => import('@mobile/wan/wan-redundancy/wan-redundancy.page').then(m => m.WanRedundancyPage) },
      { path: NetworksRoutePathEnum.WIRELESS_OVERVIEW, canActivate: mapToCanActivate([WirelessNetworkSelectedGuard]), children: wirelessEditorRoutes },
      { path: `${NetworksRoutePathEnum.WIRELESS_OVERVIEW}/:networkId`, canActivate: mapToCanActivate([WirelessNetworkSelectedGuard]), children: wirelessEditorRoutes },
      { path: NetworksRoutePathEnum.WIRED_OVERVIEW, canActivate: mapToCanActivate([WiredNetworkSelectedGuard]), children: wiredEditorRoutes },
      { path: `${NetworksRoutePathEnum.WIRED_OVERVIEW}/:networkId`, canActivate: mapToCanActivate([WiredNetworkSelectedGuard]), children: wiredEditorRoutes },
      ...guestPortalAreaRoutes,
    ],
  },
];
