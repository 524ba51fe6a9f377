import { readEach } from '@common/core/lists';
import { NamedEntity, NamedRecord } from '@common/core/named-entity';
import { ifPresent } from '@common/core/records';
import { RadiusProfile, RadiusProfileReply } from '@common/guest-portal/radius-profile';

import type { ComposedNetwork } from './composed-network';
import { NetworkTypeEnum } from './network-type-enum';
import type { WiredNetwork } from './wired-network';
import { WiredNetworkEntity, WiredNetworkEntityReply } from './wired-network-entity';
import { WiredNetworkTypeEnum } from './wired-network-type-enum';
import { WirelessNetwork, WirelessNetworkReply } from './wireless-network';
import type { WirelessNetworkConfig } from './wireless-network-config';

/** A VLAN that is in use, with the ID of its network. */
export interface ExcludedVlanId {
  id?: string;
  vlanId?: number;
}

interface WiredNetworkMetaDataReply {
  excludedVlanIds?: ExcludedVlanId[];
  voiceWiredNetwork?: NamedRecord;
  guestWiredNetwork?: NamedRecord;
  radiusProfiles?: RadiusProfileReply[];
}

export interface WiredNetworkListMetaDataReply extends WiredNetworkMetaDataReply {
  defaultWiredNetwork?: WiredNetworkEntityReply;
  defaultWirelessNetwork?: WirelessNetworkReply;
}

/** Data that the service sends with the list of networks and that applies to all of them, such as the VLANs in use. */
export class WiredNetworkMetaData {
  readonly excludedVlanIds: readonly ExcludedVlanId[];
  /** A site has at most one voice network and one guest network. */
  readonly voiceWiredNetwork?: NamedEntity;
  readonly guestWiredNetwork?: NamedEntity;
  readonly radiusProfiles: RadiusProfile[];

  constructor(reply?: WiredNetworkMetaDataReply | null) {
    this.excludedVlanIds = reply?.excludedVlanIds ?? [];
    this.voiceWiredNetwork = ifPresent(reply?.voiceWiredNetwork, network => new NamedEntity(network));
    this.guestWiredNetwork = ifPresent(reply?.guestWiredNetwork, network => new NamedEntity(network));
    this.radiusProfiles = readEach(reply?.radiusProfiles, profile => new RadiusProfile(profile));
  }

  static applyDefaultWiredAccessControl(network: WiredNetwork) {
    network.isRestrictedAccess = network.type === WiredNetworkTypeEnum.GUEST;
    network.isInternetAllowed = true;
  }

  static applyDefaultWirelessAccessControl(network: WirelessNetworkConfig) {
    network.isRestrictedAccess = network.type === NetworkTypeEnum.GUEST;
    network.isInternetAllowed = true;
  }

  static applyDefaultAccessControl({ isWireless, wirelessNetwork, wiredNetwork }: ComposedNetwork) {
    if (isWireless && wirelessNetwork) this.applyDefaultWirelessAccessControl(wirelessNetwork);
    else if (wiredNetwork) this.applyDefaultWiredAccessControl(wiredNetwork);
  }
}

export class WiredNetworkListMetaData extends WiredNetworkMetaData {
  /** Default settings of new networks. */
  readonly defaultWiredNetwork: WiredNetworkEntity;
  readonly defaultWirelessNetwork: WirelessNetwork;

  constructor(reply?: WiredNetworkListMetaDataReply | null) {
    super(reply);
    this.defaultWiredNetwork = new WiredNetworkEntity(reply?.defaultWiredNetwork ?? {});
    this.defaultWirelessNetwork = new WirelessNetwork(reply?.defaultWirelessNetwork ?? {});
  }
}
