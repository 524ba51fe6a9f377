import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { InventoryService } from '@mobile/site/inventory.service';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';

import { AddNewDevicesGuard } from '../wizard/add-new-devices.guard';

/**
 * Checks the Bluetooth permission before the search for the new device opens. This is only needed if no device of the
 * site is up, because the phone then has to search. The result is always `true`: without the permission, the page asks
 * for the serial number.
 */
export const replaceAddNewDeviceGuard: CanActivateFn = route => {
  const container = inject(SiteInjectorHolder).injector.get(InventoryService).getDeviceContainer();
  const id = route.parent?.paramMap.get('id') ?? '';
  const isFoundByBluetooth = container?.getEntity(id)?.capabilities.has.discoverableThroughBle;
  return !!container?.deviceUpCount || !isFoundByBluetooth || inject(AddNewDevicesGuard).isBlePermissionGranted();
};

/**
 * Checks the Bluetooth permission before the search for a new gateway opens, if no device of the site is up. All
 * gateways support Bluetooth. The result is always `true`.
 */
export const replaceGatewayNewDeviceGuard: CanActivateFn = () =>
  !!inject(SiteInjectorHolder).injector.get(InventoryService).getDeviceContainer()?.deviceUpCount ||
  inject(AddNewDevicesGuard).isBlePermissionGranted();
