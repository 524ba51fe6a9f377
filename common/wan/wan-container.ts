import { IpSubnet } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { ifPresent } from '@common/core/records';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';

import { WanReply, WanStatus } from './wan-status';

interface WanMetaDataReply {
  advancedGatewaySummary?: DeviceReply;
  excludedVlanIds?: { id?: string; vlanId?: number }[];
  maxLengthOfWanNames?: number;
  maxLengthOfPppoeUsernames?: number;
  maxLengthOfPppoePasswords?: number;
  maxWans?: number;
  pppoeMinMtu?: number;
  pppoeMaxMtu?: number;
  /** `netmask` is either a dotted netmask ("255.255.255.0") or a prefix length (24). */
  excludedIpAddressScopes?: { network?: string; netmask?: string | number }[];
}

const readNetmask = (netmask?: string | number) =>
  typeof netmask === 'number' ? NetmaskEnum.fromValue(netmask) : NetmaskEnum.fromId(netmask);

/** Limits for the site's WANs, and values that are already in use. */
export class WanMetaData {
  readonly advancedGatewaySummary?: InventoryDevice;
  readonly excludedVlanIds: readonly { id?: string; vlanId?: number }[];
  readonly maxLengthOfWanNames?: number;
  readonly maxLengthOfPppoeUsernames?: number;
  readonly maxLengthOfPppoePasswords?: number;
  readonly maxWans?: number;
  readonly pppoeMinMtu?: number;
  readonly pppoeMaxMtu?: number;
  readonly excludedIpAddressScopes: IpSubnet[];

  constructor(reply: WanMetaDataReply) {
    this.advancedGatewaySummary = ifPresent(reply.advancedGatewaySummary, gateway => new InventoryDevice(gateway));
    this.excludedVlanIds = reply.excludedVlanIds ?? [];
    this.maxLengthOfWanNames = reply.maxLengthOfWanNames;
    this.maxLengthOfPppoeUsernames = reply.maxLengthOfPppoeUsernames;
    this.maxLengthOfPppoePasswords = reply.maxLengthOfPppoePasswords;
    this.maxWans = reply.maxWans;
    this.pppoeMinMtu = reply.pppoeMinMtu;
    this.pppoeMaxMtu = reply.pppoeMaxMtu;
    this.excludedIpAddressScopes = (reply.excludedIpAddressScopes ?? []).map(
      ({ network, netmask }) => new IpSubnet(network, readNetmask(netmask)),
    );
  }
}

/** The WANs of a site, sorted by health, the most severe first. */
export class WanContainer {
  readonly sortedWans: WanStatus[];
  readonly metaData: WanMetaData;

  constructor(body?: { elements?: WanReply[]; metaData?: WanMetaDataReply }) {
    this.sortedWans = readEach(body?.elements, wan => new WanStatus(wan)).sort((a, b) => a.compareTo(b));
    this.metaData = new WanMetaData(body?.metaData ?? {});
  }

  get canAddNewEntity() {
    return this.sortedWans.length < (this.metaData.maxWans ?? 0);
  }

  getEntity(wanId: string) {
    return this.sortedWans.find(({ id }) => id === wanId);
  }

  getSortedEntities() {
    return this.sortedWans;
  }
}
