import { ApiDeviceIgnoredReason, ApiDeviceModel as Model, ApiStackTopology } from '@common/wire/devices';
import type { Device, Stack } from './network/device';
import { Plan } from './network/plan';
import type { Site } from './sites';

/** State that a device advertises over Bluetooth, in the low byte of its state field. */
export enum AnnouncedState {
  ConnectedToCloud,
  Booting,
  NoIpAddress,
  NoCloudConnectivity,
}

/** Devices near the phone that aren't part of a site yet, including some that can't be added to one. */
export class Nearby {
  devices: Device[] = [];
  stacks: Stack[] = [];
  readonly states = new Map<Device, AnnouncedState>();
  readonly reasons = new Map<Device, ApiDeviceIgnoredReason>();

  constructor() {
    const plan = new Plan({ id: 'nearby' } as Site, '10.99');
    plan.wired('Nearby', 1);
    plan.device(Model.VA64E, 'Access point');
    plan.device(Model.BR8P, 'Switch');
    plan.device(Model.VA62, 'Second access point');
    plan.device(Model.VG4, 'Gateway');
    this.states.set(plan.device(Model.VA62, 'Access point without address'), AnnouncedState.NoIpAddress);
    this.reasons.set(
      plan.device(Model.VA54, "Somebody else's access point"),
      ApiDeviceIgnoredReason.DeviceAlreadyInASite,
    );
    this.reasons.set(plan.device(Model.WirelessBridge, 'Bridge'), ApiDeviceIgnoredReason.DeviceUnsupportedModel);
    plan.stack(
      'Stack',
      undefined,
      [
        [Model.WN24P, 'Upper switch'],
        [Model.WN24P, 'Middle switch'],
        [Model.WN24, 'Lower switch'],
      ],
      ApiStackTopology.Ring,
    );
    const { devices, stacks } = plan.network;
    for (const device of devices) {
      device.settings.name = '';
      device.isSiteGateway = false;
    }
    this.devices = devices;
    this.stacks = stacks;
  }

  /** Removes devices that were added to a site. */
  take(devices: readonly Device[]): void {
    this.devices = this.devices.filter(device => !devices.includes(device));
    this.stacks = this.stacks.filter(({ members }) => !members.some(member => devices.includes(member)));
  }
}
