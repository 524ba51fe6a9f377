import { DeviceStack } from './device-stack';
import { DeviceStackList } from './device-stack-list';
import { Inventory } from './inventory';
import { InventoryDevice } from './inventory-device';

export type DeviceOrStack = InventoryDevice | DeviceStack;

/** The entries of the device list: single devices and stacks, sorted by health, the worst first. */
export class CombinedInventory {
  private readonly sortedEntities: DeviceOrStack[];

  constructor(
    private readonly deviceContainer?: Inventory,
    private readonly deviceStackContainer?: DeviceStackList,
  ) {
    const singleDevices = this.getSortedDeviceEntities().filter(({ config }) => !config.deviceStackId);
    this.sortedEntities = [...singleDevices, ...this.stacks].sort((a, b) => a.compareTo(b));
  }

  get stacks() {
    return this.deviceStackContainer?.deviceStackList ?? [];
  }

  getSortedEntities() {
    return this.sortedEntities;
  }

  getEntity(entityId: string) {
    return this.sortedEntities.find(({ id }) => id === entityId);
  }

  findStack(stackId?: string) {
    return this.deviceStackContainer?.findStack(stackId);
  }

  /** All devices, including the members of stacks. */
  getSortedDeviceEntities() {
    return this.deviceContainer?.getSortedEntities() ?? [];
  }

  getSwitchStackingAvailableOnlineDevices() {
    return this.deviceContainer?.getSwitchStackingAvailableOnlineDevices() ?? [];
  }

  getDeviceContainer() {
    return this.deviceContainer;
  }

  getDeviceStackContainer() {
    return this.deviceStackContainer;
  }
}
