import { Injectable } from '@angular/core';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { deepClone } from '@common/core/records';
import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import type { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import type { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import type { TrunkPort } from '@common/ports/trunk-port';

/**
 * The port or link aggregation that the pages of an editor share, and the access control settings of all ports. The
 * port is part of a copy of its device, because the whole device is saved.
 */
@Injectable()
export class PortManagementService {
  /** The device of the port, or the device whose ports the link aggregation combines. */
  device!: InventoryDevice;
  /** The stack to which the device belongs. It contains the link aggregations of its members. */
  deviceStack?: DeviceStack;
  /** The port or link aggregation as it was when the editor was opened. */
  originalPort!: EthernetPortStatus | TrunkPort;
  private port?: EthernetPortStatus;
  private trunkPort?: TrunkPort;
  private portAccessControlSettings?: PortAccessControlSettings;

  /** Returns whether the device has this port. If the editor is already open, keeps the user's changes. */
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
