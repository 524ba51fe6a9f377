import { inject, Injectable } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DeviceOrStack } from '@common/devices/combined-inventory';
import { DeviceStack } from '@common/devices/device-stack';
import { InventoryDevice } from '@common/devices/inventory-device';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { TrunkPort } from '@common/ports/trunk-port';
import { sitePath } from '@mobile/app/paths';

/** Builds the URLs of devices, stacks and ports in the selected site. */
@Injectable({ providedIn: 'root' })
export class InventoryNavigationService {
  private readonly selectedSiteService = inject(SelectedSiteService);

  getDeviceDetailsPath(deviceId: string) {
    return `${this.inventoryPath}/device-details/${encodeURIComponent(deviceId)}`;
  }

  getDeviceStackDetailsPath(stackId: string) {
    return `${this.inventoryPath}/device-stack-details/${encodeURIComponent(stackId)}`;
  }

  getDevicePortDetailsPath(deviceId: string, portId: string | number) {
    return `${this.getDeviceDetailsPath(deviceId)}/ethernet-port/${encodeURIComponent(portId)}`;
  }

  getDeviceTrunkPortDetailsPath(deviceId: string, trunkId: string | number) {
    return `${this.getDeviceDetailsPath(deviceId)}/trunk-port/${encodeURIComponent(trunkId)}`;
  }

  getDeviceEntityDetailsPath(deviceId: string, stackId?: string) {
    return stackId ? this.getDeviceStackDetailsPath(stackId) : this.getDeviceDetailsPath(deviceId);
  }

  /** Returns the URL of the device, or of the stack if the device belongs to one. */
  getDeviceEntityDetailsPathFromDevice({ id, config }: InventoryDevice) {
    return this.getDeviceEntityDetailsPath(id, config.deviceStackId);
  }

  getDeviceEntityDetailsPathFromDeviceEntity(entity: DeviceOrStack) {
    return entity instanceof DeviceStack
      ? this.getDeviceStackDetailsPath(entity.id)
      : this.getDeviceDetailsPath(entity.id);
  }

  /** Returns the URL of the device or stack that is connected to the port. */
  getDeviceEntityDetailsPathFromPort(port: EthernetPortStatus | TrunkPort) {
    return this.getDeviceEntityDetailsPath(
      port.directlyConnectedDeviceId,
      port instanceof EthernetPortStatus ? port.directlyConnectedStackId : undefined,
    );
  }

  private get inventoryPath() {
    return sitePath(this.selectedSiteService.getSelectedId(), 'inventory');
  }
}
