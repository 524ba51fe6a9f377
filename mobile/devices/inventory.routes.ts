import { mapToCanActivate, mapToCanDeactivate, Routes } from '@angular/router';
import { InventoryPollingGuard } from '@mobile/site/guards/inventory-polling.guard';

/** The devices are read for as long as any of these is open. */
export const inventoryRoutes: Routes = [
  {
    path: '',
    canActivate: mapToCanActivate([InventoryPollingGuard]),
    canDeactivate: mapToCanDeactivate([InventoryPollingGuard]),
    children: [
      { path: 'device-list', loadComponent: () => import('./device-list/device-list.page').then(m => m.DeviceListPage) },
      { path: '**', redirectTo: 'device-list' },
    ],
  },
];
