import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { InventoryService } from '@mobile/site/inventory.service';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';

import { AddNewDevicesGuard } from '../wizard/add-new-devices.guard';

/**
 * Checks the Bluetooth permission if no device of the site is up: then only the phone can search for the new device.
 * Never blocks the page.
 */
export const replaceAddNewDeviceGuard: CanActivateFn = route => {
  const container = inject(SiteInjectorHolder).injector.get(InventoryService).getDeviceContainer();
  const id = route.parent?.paramMap.get('id') ?? '';
  const isFoundByBluetooth = container?.getEntity(id)?.capabilities.has.discoverableThroughBle;
  return !!container?.deviceUpCount || !isFoundByBluetooth || inject(AddNewDevicesGuard).isBlePermissionGranted();
};

/** Like `replaceAddNewDeviceGuard`, but for gateways, which all support Bluetooth. */
export const replaceGatewayNewDeviceGuard: CanActivateFn = () =>
  !!inject(SiteInjectorHolder).injector.get(InventoryService).getDeviceContainer()?.deviceUpCount ||
  inject(AddNewDevicesGuard).isBlePermissionGranted();
