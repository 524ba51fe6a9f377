import { readEach } from '@common/core/lists';
import { EntityContainer } from '@common/backend/entity-container';

import { DeviceReply, InventoryDevice } from './inventory-device';

/** The devices of the site, sorted by health, the worst first. */
export class Inventory extends EntityContainer<InventoryDevice, undefined> {
  readonly deviceUpCount = this.sortedEntities.filter(({ statusInfo }) => statusInfo.isUp).length;
  private devicesById?: Map<string, InventoryDevice>;

  get hasAccessPoints() {
    return this.sortedEntities.some(({ capabilities }) => capabilities.has.wireless);
  }

  get hasNetworkDiagnosticsCapability() {
    return this.sortedEntities.some(({ capabilities }) => capabilities.canShowNetworkDiagnostics());
  }

  getDevicesByDeviceIdMap() {
    return (this.devicesById ??= new Map(this.sortedEntities.map(device => [device.id, device])));
  }

  /** The online switches that can be added to a stack. */
  getSwitchStackingAvailableOnlineDevices() {
    return this.sortedEntities.filter(
      ({ capabilities, config, statusInfo }) =>
        capabilities.has.switchStacking && !config.deviceStackId && statusInfo.isUp,
    );
  }

  protected initMetaData() {
    return undefined;
  }

  /** Also accepts a response with a single device. */
  protected initEntities(body?: { elements?: DeviceReply[] } & DeviceReply) {
    const replies = body?.elements ?? (body?.id ? [body] : []);
    return readEach(replies, device => new InventoryDevice(device));
  }
}
