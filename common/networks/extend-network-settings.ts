import { readEach } from '@common/core/lists';
import { IgnoredPotentialDevice } from '@common/onboarding/ignored-potential-device';
import { PotentialDevice, PotentialDeviceReply } from '@common/onboarding/potential-device';
import { PotentialDeviceStack, PotentialDeviceStackReply } from '@common/onboarding/potential-device-stack';

export interface ExtendNetworkReply {
  extendNetworkEnabled?: boolean;
  isExtendNetworkOutdoorMesh?: boolean;
  availableDevices?: PotentialDeviceReply[];
  availableDeviceStacks?: PotentialDeviceStackReply[];
  ignoredDevices?: { availableDevice?: PotentialDeviceReply; ignoredReason?: string }[];
}

/** Whether the devices of the site search for new devices, and the new devices that they have found. */
export class ExtendNetworkSettings {
  extendNetworkEnabled: boolean;
  /** Whether the new devices will be outdoor mesh points. */
  isExtendNetworkOutdoor: boolean;
  readonly availableDevices: PotentialDevice[];
  readonly availableDeviceStacks: PotentialDeviceStack[];
  readonly ignoredDevices: IgnoredPotentialDevice[];

  constructor(reply?: ExtendNetworkReply | null) {
    this.extendNetworkEnabled = reply?.extendNetworkEnabled ?? false;
    this.isExtendNetworkOutdoor = reply?.isExtendNetworkOutdoorMesh ?? false;
    this.availableDevices = readEach(reply?.availableDevices, device => new PotentialDevice(device));
    this.availableDeviceStacks = readEach(reply?.availableDeviceStacks, stack => new PotentialDeviceStack(stack));
    this.ignoredDevices = (reply?.ignoredDevices ?? []).flatMap(({ availableDevice, ignoredReason }) =>
      IgnoredPotentialDevice.from(availableDevice, ignoredReason),
    );
  }

  prepareData() {
    return {
      kind: 'extendNetwork',
      extendNetworkEnabled: this.extendNetworkEnabled,
      isExtendNetworkOutdoorMesh: this.isExtendNetworkOutdoor,
    };
  }
}
