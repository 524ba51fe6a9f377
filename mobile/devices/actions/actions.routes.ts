import { mapToCanActivate, Routes } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { permitted } from '@mobile/site/guards/permitted';
import { openAtOnce } from '@mobile/site/open-at-once';

import { stackExists } from '../stacks/stack-exists.guard';
import { SwitchRoutingNetworkGuard } from '../switch-routing/switch-routing-network.guard';

const helpRoutes: Routes = [
  {
    path: 'add-stack-device-how-to',
    loadComponent: () => import('../stacks/stack-help.pages').then(m => m.AddStackDeviceHowToPage),
  },
  {
    path: 'add-stack-device-help-finding-device',
    loadComponent: () => import('../stacks/stack-help.pages').then(m => m.AddStackDeviceHelpFindingDevicePage),
  },
];

const sharedRoutes: Routes = [
  { path: 'device-action/restart', loadComponent: () => import('./restart.page').then(m => m.RestartPage) },
  { path: 'device-action/locate', loadComponent: () => import('./locate.page').then(m => m.LocatePage) },
  {
    path: 'device-action/switch-to-local-management',
    loadComponent: () => import('./switch-to-local-management.page').then(m => m.SwitchToLocalManagementPage),
  },
  {
    path: 'switch-routing',
    loadComponent: () => import('../switch-routing/switch-routing.page').then(m => m.SwitchRoutingPage),
  },
  {
    path: 'switch-routing/switch-routing-network/:wiredNetworkId',
    canActivate: mapToCanActivate([SwitchRoutingNetworkGuard]),
    loadComponent: () => import('../switch-routing/switch-routing-network.page').then(m => m.SwitchRoutingNetworkPage),
  },
  { path: 'jumbo-frame', loadComponent: () => import('./jumbo-frame.page').then(m => m.JumboFramePage) },
];

/** Routes of the pages for actions on a device, for example restarting it. */
export const deviceActionRoutes: Routes = [
  ...sharedRoutes,
  { path: 'device-action/remove', loadComponent: () => import('./remove-device.page').then(m => m.RemoveDevicePage) },
  { path: 'radio-details', loadComponent: () => import('../radios/radio-details.page').then(m => m.RadioDetailsPage) },
  {
    path: 'radio-assignment',
    loadComponent: () => import('../radios/radio-assignment.page').then(m => m.RadioAssignmentPage),
  },
  ...openAtOnce('device-details.advanced-lan.title', [
    {
      path: 'lan-parameters',
      loadComponent: () => import('../device-details/lan-parameters.page').then(m => m.LanParametersPage),
    },
  ]),
  ...openAtOnce({ title: 'device-stack-create.title', needs: [PermissionsService] }, [
    {
      path: 'create-stack',
      canActivate: [permitted(ApiSitePermission.DeviceStacksCreateAll, 'tabs', 'inventory', 'device-list')],
      children: [
        { path: '', pathMatch: 'full', redirectTo: 'create-stack-search' },
        {
          path: 'create-stack-search',
          loadComponent: () => import('../stacks/stack-search.pages').then(m => m.CreateStackSearchPage),
        },
        {
          path: 'create-stack-select-role',
          loadComponent: () => import('../stacks/create-stack-select-role.page').then(m => m.CreateStackSelectRolePage),
        },
        {
          path: 'create-stack-add',
          loadComponent: () => import('../stacks/stack-waiting.pages').then(m => m.CreateStackAddPage),
        },
        {
          path: 'create-stack-added',
          loadComponent: () => import('../stacks/create-stack-added.page').then(m => m.CreateStackAddedPage),
        },
        ...helpRoutes,
      ],
    },
  ]),
];

/** Routes of the pages for actions on a stack, for example adding a switch. */
export const stackActionRoutes: Routes = [
  ...sharedRoutes,
  {
    path: 'stack-action/remove',
    canActivate: [stackExists],
    loadComponent: () => import('../stacks/unstack.page').then(m => m.UnstackPage),
  },
  {
    path: 'device-stack-management',
    canActivate: [stackExists],
    loadComponent: () => import('../stacks/device-stack-management.page').then(m => m.DeviceStackManagementPage),
  },
  {
    path: 'device-stack-management/device-action/remove',
    canActivate: [stackExists],
    loadComponent: () => import('../stacks/remove-stack-member.page').then(m => m.RemoveStackMemberPage),
  },
  ...openAtOnce({ title: 'device-stack-add-device.title', needs: [PermissionsService] }, [
    {
      path: 'add-stack-device',
      canActivate: [
        permitted(ApiSitePermission.DeviceStacksExecuteAddMember, 'tabs', 'inventory', 'device-list'),
        stackExists,
      ],
      children: [
        { path: '', pathMatch: 'full', redirectTo: 'add-stack-device-search' },
        {
          path: 'add-stack-device-search',
          loadComponent: () => import('../stacks/stack-search.pages').then(m => m.AddStackDeviceSearchPage),
        },
        {
          path: 'add-stack-device-add',
          loadComponent: () => import('../stacks/stack-waiting.pages').then(m => m.AddStackDeviceAddPage),
        },
        ...helpRoutes,
      ],
    },
  ]),
];
