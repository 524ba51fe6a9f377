import { readEach } from '@common/core/lists';
import { ifPresent } from '@common/core/records';

import { IgnoredPotentialDevice } from './ignored-potential-device';
import { PotentialDevice, PotentialDeviceReply } from './potential-device';
import { PotentialDeviceStack, PotentialDeviceStackReply } from './potential-device-stack';

const DEVICE_NUMBER_LIMIT = 55;

interface PotentialSiteReply {
  id?: string;
  devices?: PotentialDeviceReply[];
  deviceStacks?: PotentialDeviceStackReply[];
  deviceNumberLimit?: number;
}

export interface PotentialSiteDetectionReply {
  kind?: string;
  potentialSites?: PotentialSiteReply[];
  ignoredDevices?: (PotentialDeviceReply & { ignoredReason?: string })[];
}

/** The site that would be created from the detected devices. */
export class PotentialSite {
  readonly id: string;
  readonly deviceList: PotentialDevice[];
  readonly deviceStackList: PotentialDeviceStack[];
  readonly deviceNumberLimit: number;

  constructor(reply: PotentialSiteReply) {
    this.id = reply.id ?? '';
    this.deviceList = readEach(reply.devices, device => new PotentialDevice(device));
    this.deviceStackList = readEach(reply.deviceStacks, stack => new PotentialDeviceStack(stack));
    this.deviceNumberLimit = reply.deviceNumberLimit ?? DEVICE_NUMBER_LIMIT;
  }
}

export class PotentialSiteDetection {
  readonly kind?: string;
  readonly potentialSite?: PotentialSite;
  readonly ignoredDevices: IgnoredPotentialDevice[];

  constructor(reply?: PotentialSiteDetectionReply | null) {
    this.kind = reply?.kind;
    this.potentialSite = ifPresent(reply?.potentialSites?.[0], site => new PotentialSite(site));
    this.ignoredDevices = (reply?.ignoredDevices ?? []).flatMap(device =>
      IgnoredPotentialDevice.from(device, device.ignoredReason),
    );
  }
}
