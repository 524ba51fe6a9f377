import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { InventoryService } from '@mobile/site/inventory.service';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';

import { AddNewDevicesGuard } from '../wizard/add-new-devices.guard';

/** Without a device that is up the phone searches by itself, if the device can be heard: that takes permissions. It never keeps anybody out. */
export const replaceAddNewDeviceGuard: CanActivateFn = route => {
  const container = inject(SiteInjectorHolder).injector.get(InventoryService).getDeviceContainer();
  const id = route.parent?.paramMap.get('id') ?? '';
  const canBeHeard = container?.getEntity(id)?.capabilities.has.discoverableThroughBle;
  return !!container?.deviceUpCount || !canBeHeard || inject(AddNewDevicesGuard).isBlePermissionGranted();
};

/** Any gateway can be heard. */
export const replaceGatewayNewDeviceGuard: CanActivateFn = () =>
  !!inject(SiteInjectorHolder).injector.get(InventoryService).getDeviceContainer()?.deviceUpCount ||
  inject(AddNewDevicesGuard).isBlePermissionGranted();
