import { Injectable } from '@angular/core';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { deepClone } from '@common/core/records';
import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import type { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import type { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import type { TrunkPort } from '@common/ports/trunk-port';

/**
 * Holds the port, or the link aggregation, that the pages of one editor change together, and the servers that let devices in
 * through any port. The port belongs to a copy of its device: that is what is sent.
 */
@Injectable()
export class PortManagementService {
  /** The device to which the port belongs, or whose ports the link aggregation joins. */
  device!: InventoryDevice;
  /** It holds the link aggregations of its members. */
  deviceStack?: DeviceStack;
  /** As the port or link aggregation was when its editor was opened. */
  originalPort!: EthernetPortStatus | TrunkPort;
  private port?: EthernetPortStatus;
  private trunkPort?: TrunkPort;
  private portAccessControlSettings?: PortAccessControlSettings;

  /** Tells whether the device has such a port. Whoever comes back to an editor finds the port as they left it. */
  openPort(portNumber: number, device?: InventoryDevice, deviceStack?: DeviceStack) {
    if (this.port) return true;
    if (!device?.config.findEthernetPort(portNumber)) return false;
    this.copy(device, deviceStack);
    this.port = this.device.config.findEthernetPort(portNumber)!;
    this.originalPort = deepClone(this.port);
    return true;
  }

  openTrunkPort(trunkNumber: number, device?: InventoryDevice, deviceStack?: DeviceStack) {
    if (this.trunkPort) return true;
    if (!device || !(deviceStack ?? device).config.trunkPorts.findTrunkPort(trunkNumber)) return false;
    this.copy(device, deviceStack);
    this.trunkPort = (this.deviceStack ?? this.device).config.trunkPorts.findTrunkPort(trunkNumber)!;
    this.originalPort = deepClone(this.trunkPort);
    return true;
  }

  getPort() {
    return this.port ?? this.trunkPort;
  }

  getEthernetPort() {
    return this.port;
  }

  getTrunkPort() {
    return this.trunkPort;
  }

  getPortAccessControlSettings() {
    return this.portAccessControlSettings;
  }

  setPortAccessControlSettings(settings: PortAccessControlSettings) {
    this.portAccessControlSettings = settings;
  }

  private copy(device: InventoryDevice, deviceStack?: DeviceStack) {
    this.device = copyToEdit(device);
    this.deviceStack = deviceStack && copyToEdit(deviceStack);
  }
}
