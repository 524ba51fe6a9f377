import { mapToCanActivate, mapToCanDeactivate, Routes } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { InventoryPollingGuard } from '@mobile/site/guards/area-polling.guards';
import { DeviceEntitySelectedGuard } from '@mobile/site/guards/device-entity-selected.guard';
import { permitted } from '@mobile/site/guards/permitted';
import { openAtOnce } from '@mobile/site/open-at-once';

const mayExtend = permitted(ApiSitePermission.ExtendNetworkExecuteAll, 'tabs', 'inventory', 'device-list');
const mayReplace = permitted(ApiSitePermission.ReplaceDeviceExecuteAll, 'tabs', 'inventory', 'device-list');

/** All pages about devices. The devices are polled while any of these pages is open. */
export const inventoryRoutes: Routes = [
  {
    path: '',
    canActivate: mapToCanActivate([InventoryPollingGuard]),
    canDeactivate: mapToCanDeactivate([InventoryPollingGuard]),
    children: [
      { path: 'device-list/extend-network', redirectTo: 'extend-network' },
      { path: 'device-list/replace-gateway/:id', redirectTo: 'replace-gateway/:id' },
      {
        path: 'device-list',
        loadComponent: () => import('./device-list/device-list.page').then(m => m.DeviceListPage),
      },
      { path: 'topology', loadComponent: () => import('./topology/topology.page').then(m => m.TopologyPage) },
      {
        path: 'device-details/:id',
        canActivate: mapToCanActivate([DeviceEntitySelectedGuard]),
        loadChildren: () => import('./device-details/device-details.routes').then(m => m.deviceDetailsRoutes),
      },
      {
        path: 'device-stack-details/:id',
        canActivate: mapToCanActivate([DeviceEntitySelectedGuard]),
        loadChildren: () =>
          import('./device-stack-details/device-stack-details.routes').then(m => m.deviceStackDetailsRoutes),
      },
      {
        path: 'loop-protection',
        loadComponent: () => import('./loop-protection/loop-protection.page').then(m => m.LoopProtectionPage),
      },
      {
        path: 'loop-protection/bridge-priority',
        loadComponent: () => import('./loop-protection/bridge-priority.page').then(m => m.BridgePriorityPage),
      },
      {
        path: 'radio-management',
        loadComponent: () => import('./radios/radio-management.page').then(m => m.RadioManagementPage),
      },
      ...openAtOnce({ title: 'extend-devices-list.title', needs: [CapabilitiesService, PermissionsService] }, [
        {
          path: 'extend-network',
          canActivate: [mayExtend],
          loadChildren: () =>
            import('@mobile/onboarding/extend-network/extend-network.routes').then(m => m.extendNetworkRoutes),
        },
      ]),
      ...openAtOnce({ title: 'replace-device.title', needs: [PermissionsService] }, [
        {
          path: 'replace-device/:id',
          canActivate: [mayReplace],
          loadChildren: () =>
            import('@mobile/onboarding/replace-device/replace-device.routes').then(m => m.replaceDeviceRoutes),
        },
        {
          path: 'replace-stack-device',
          canActivate: [mayReplace],
          loadChildren: () =>
            import('@mobile/onboarding/replace-device/replace-device.routes').then(m => m.replaceStackDeviceRoutes),
        },
      ]),
      ...openAtOnce({ title: 'replace-gateway.title', needs: [PermissionsService] }, [
        {
          path: 'replace-gateway/:id',
          canActivate: [mayReplace],
          loadChildren: () =>
            import('@mobile/onboarding/replace-device/replace-device.routes').then(m => m.replaceGatewayRoutes),
        },
      ]),
      {
        path: 'power-schedule',
        loadChildren: () => import('./power-schedule/power-schedule.routes').then(m => m.powerScheduleRoutes),
      },
      { path: '**', redirectTo: 'device-list' },
    ],
  },
];
