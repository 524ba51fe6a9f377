import { NamedEntity, NamedRecord } from '@common/core/named-entity';

import { WiredNetworkTypeEnum } from './wired-network-type-enum';

export interface WiredNetworkRecord extends NamedRecord {
  type?: string;
  isManagement?: boolean;
  vlanId?: number;
}

/** The name, type and VLAN of a wired network, for records that refer to it, such as policies. */
export class WiredNetworkDescription extends NamedEntity {
  readonly networkKind = 'wired';
  readonly type: WiredNetworkTypeEnum;
  readonly isManagement: boolean;
  readonly vlanId?: number;

  constructor(record: WiredNetworkRecord = {}) {
    super(record);
    this.type = WiredNetworkTypeEnum.fromApiId(record.type);
    this.isManagement = record.isManagement ?? false;
    this.vlanId = record.vlanId;
  }

  prepareData() {
    return { id: this.id, name: this.name, type: this.type.getApiId(), isManagement: this.isManagement };
  }
}

export class WirelessNetworkDescription extends NamedEntity {
  readonly networkKind = 'wireless';
}

export function isWiredNetworkDescription(network: { networkKind?: string }): network is WiredNetworkDescription {
  return network.networkKind === 'wired';
}

export function isWirelessNetworkDescription(network: { networkKind?: string }): network is WirelessNetworkDescription {
  return network.networkKind === 'wireless';
}
