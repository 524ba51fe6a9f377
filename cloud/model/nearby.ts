import { ApiDeviceIgnoredReason, ApiDeviceModel as Model, ApiStackTopology } from '@common/wire/devices';
import type { Device, Stack } from './network/device';
import { NetworkBuilder } from './network/network-builder';
import type { Site } from './sites';

/** The state that a device advertises over Bluetooth. */
export enum AnnouncedState {
  ConnectedToCloud,
  Booting,
  NoIpAddress,
  NoCloudConnectivity,
}

/** The devices near the phone. Devices with an entry in `ignoredReasons` can't be added to a site. */
export class Nearby {
  devices: Device[] = [];
  stacks: Stack[] = [];
  readonly states = new Map<Device, AnnouncedState>();
  readonly ignoredReasons = new Map<Device, ApiDeviceIgnoredReason>();
  /** The time when the phone first found a device for a new site: the service then starts to search the network. */
  searchTime?: number;
  private readonly onNetwork: readonly Device[];

  constructor() {
    const builder = new NetworkBuilder({ id: 'nearby' } as Site, '10.99');
    builder.addWiredNetwork('Nearby', 1);
    this.onNetwork = [
      builder.addDevice(Model.BR8P, 'Switch'),
      builder.addDevice(Model.VA64E, 'Access point'),
      builder.addDevice(Model.VA62, 'Second access point'),
    ];
    builder.addDevice(Model.VG4, 'Gateway');
    this.states.set(builder.addDevice(Model.VA62, 'Access point without address'), AnnouncedState.NoIpAddress);
    this.ignoredReasons.set(
      builder.addDevice(Model.VA54, "Somebody else's access point"),
      ApiDeviceIgnoredReason.DeviceAlreadyInASite,
    );
    this.ignoredReasons.set(
      builder.addDevice(Model.WirelessBridge, 'Bridge'),
      ApiDeviceIgnoredReason.DeviceUnsupportedModel,
    );
    builder.addStack(
      'Stack',
      undefined,
      [
        [Model.WN24P, 'Upper switch'],
        [Model.WN24P, 'Middle switch'],
        [Model.WN24, 'Lower switch'],
      ],
      ApiStackTopology.Ring,
    );
    const { devices, stacks } = builder.network;
    for (const device of devices) {
      device.settings.name = '';
      device.isSiteGateway = false;
    }
    this.devices = devices;
    this.stacks = stacks;
  }

  /**
   * The devices that the service finds on the network near the phone, without the help of the phone. Excludes the
   * gateway and the stack: the application adds every device that was found, and not every new site should get these.
   */
  get devicesOnNetwork(): Device[] {
    return this.devices.filter(device => this.onNetwork.includes(device));
  }

  /** Removes devices that were added to a site, and ends the search. */
  remove(devices: readonly Device[]): void {
    this.searchTime = undefined;
    this.devices = this.devices.filter(device => !devices.includes(device));
    this.stacks = this.stacks.filter(({ members }) => !members.some(member => devices.includes(member)));
  }
}
