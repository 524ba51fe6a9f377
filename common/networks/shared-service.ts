import { ConfigRecordBase } from '@common/core/config-record-base';
import { IpSubnet } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { MacAddress } from '@common/core/mac-address';
import { deepClone, ifPresent } from '@common/core/records';
import { readName } from '@common/core/texts';

import { SharedServiceTypeEnum } from './shared-service-type-enum';

export interface SharedServiceReply {
  serviceType?: string;
  macAddress?: string;
  ipAddress?: string;
  vlanId?: number;
  name?: string;
  networkId?: string;
  networkName?: string;
  isShared?: boolean;
  serviceTags?: { tag?: string; port?: number }[];
}

export class ServiceTag {
  readonly tag?: string;
  readonly port?: number;

  constructor(reply: { tag?: string; port?: number }) {
    this.tag = reply.tag;
    this.port = reply.port;
  }

  getTag() {
    return this.tag;
  }

  getPort() {
    return this.port;
  }

  prepareData() {
    return { tag: this.tag, port: this.port };
  }
}

/** One service that a device on the network offers, such as printing. */
export class SharedService {
  readonly serviceType?: SharedServiceTypeEnum;
  readonly macAddress?: MacAddress;
  readonly ipAddress?: IpSubnet;
  readonly vlanId?: number;
  readonly name?: string;
  readonly networkId?: string;
  readonly networkName?: string;
  isShared?: boolean;
  readonly serviceTags: ServiceTag[];

  constructor(private readonly reply: SharedServiceReply) {
    this.serviceType = SharedServiceTypeEnum.fromApiId(reply.serviceType);
    this.macAddress = ifPresent(reply.macAddress, text => new MacAddress(text));
    this.ipAddress = ifPresent(reply.ipAddress, text => new IpSubnet(text));
    this.vlanId = reply.vlanId;
    this.name = readName(reply.name);
    this.networkId = reply.networkId;
    this.networkName = readName(reply.networkName);
    this.isShared = reply.isShared;
    this.serviceTags = readEach(reply.serviceTags, tag => new ServiceTag(tag));
  }

  clone() {
    return deepClone(this);
  }

  /**
   * Returns the service as received, with the current value of `isShared`, which is the only value that can be changed.
   */
  prepareData() {
    return {
      ...this.reply,
      macAddress: this.macAddress?.getFormattedStr(),
      isShared: this.isShared,
      serviceTags: this.serviceTags.map(tag => tag.prepareData()),
    };
  }
}

/** All services of one device. The user can only share all of them with other networks, or none. */
export class SharedServiceGroup extends ConfigRecordBase {
  readonly id: string;

  constructor(readonly sharedServiceList: SharedService[]) {
    super();
    this.id = this.macAddress?.getFormattedStr() ?? '';
    this.applySharedValueToAllServices(sharedServiceList.some(({ isShared }) => isShared));
  }

  static getGroupedSharedServiceList(replies?: SharedServiceReply[] | null) {
    const byAddress = new Map<string, SharedService[]>();
    for (const service of readEach(replies, reply => new SharedService(reply))) {
      const address = service.macAddress?.getFormattedStr();
      if (address) byAddress.set(address, [...(byAddress.get(address) ?? []), service]);
    }
    return Array.from(byAddress.values(), services => new SharedServiceGroup(services));
  }

  get isShared() {
    return this.sharedServiceList.some(({ isShared }) => isShared);
  }

  set isShared(isShared: boolean) {
    this.applySharedValueToAllServices(isShared);
  }

  get macAddress() {
    return this.first?.macAddress;
  }

  get ipAddress() {
    return this.first?.ipAddress;
  }

  get vlanId() {
    return this.first?.vlanId;
  }

  get name() {
    return this.first?.name;
  }

  get networkId() {
    return this.first?.networkId;
  }

  get networkName() {
    return this.first?.networkName;
  }

  get serviceType() {
    return this.sharedServiceList.length > 1 ? SharedServiceTypeEnum.MULTIPLE_SERVICES : this.first?.serviceType;
  }

  get formattedName() {
    return this.name?.trim() ? this.name : '';
  }

  applySharedValueToAllServices(isShared = this.isShared) {
    for (const service of this.sharedServiceList) service.isShared = isShared;
  }

  compareByName(other: SharedServiceGroup) {
    return this.formattedName.localeCompare(other.formattedName);
  }

  clone() {
    return deepClone(this);
  }

  prepareData() {
    return this.sharedServiceList.map(service => service.prepareData());
  }

  private get first(): SharedService | undefined {
    return this.sharedServiceList[0];
  }
}
