import { ConfigRecordBase } from '@common/core/config-record-base';
import { readName } from '@common/core/texts';

import { EthernetPortTaggingEnum } from './ethernet-port-tagging-enum';
import { NetworkMappingTypeEnum } from './network-mapping-type-enum';
import { PortNetworkWarningEnum } from './port-network-warning-enum';

export interface PortSettingsReply {
  name?: string;
  userDeactivated?: boolean;
  shouldTrustTraffic?: boolean;
  protectedPortEnabled?: boolean;
  bpduGuardEnabled?: boolean;
  stormControlEnabled?: boolean;
  networkMapping?: string;
  customMappingUntaggedWiredNetworkId?: string | null;
  customMappingTaggedWiredNetworkIds?: string[];
  isUplink?: boolean;
  directlyConnectedDeviceId?: string;
  directlyConnectedDeviceName?: string;
}

/** The properties of a wired network that matter to a port. */
export interface PortNetwork {
  id: string;
  active?: boolean;
  isRestrictedAccess?: boolean;
}

export interface PortNetworkMapping {
  untaggedNetworkId: string | null;
  taggedNetworkIdList: string[];
}

/** The settings that an ethernet port and a link aggregation have in common. */
export class EthernetPortConfig extends ConfigRecordBase {
  readonly isUplink: boolean;
  readonly directlyConnectedDeviceId: string;
  readonly directlyConnectedDeviceName: string;
  readonly networkMappingType: NetworkMappingTypeEnum;
  name: string;
  isActive: boolean;
  stormControlEnabled: boolean;
  isUntrustedProtectionsEnabled: boolean;
  isProtectedPortEnabled: boolean;
  isBpduGuardEnabled: boolean;
  /** Empty if the port has no untagged network. */
  customMappingUntaggedWiredNetworkId: string;
  customMappingTaggedWiredNetworkIds: string[];

  constructor(
    reply: PortSettingsReply,
    readonly defaultName = '',
  ) {
    super();
    this.isUplink = reply.isUplink ?? false;
    this.directlyConnectedDeviceId = reply.directlyConnectedDeviceId ?? '';
    this.directlyConnectedDeviceName = readName(reply.directlyConnectedDeviceName) ?? '';
    this.name = readName(reply.name) ?? '';
    this.isActive = !reply.userDeactivated;
    this.stormControlEnabled = reply.stormControlEnabled ?? false;
    this.isUntrustedProtectionsEnabled = !reply.shouldTrustTraffic;
    this.isProtectedPortEnabled = reply.protectedPortEnabled ?? false;
    this.isBpduGuardEnabled = reply.bpduGuardEnabled ?? false;
    this.customMappingUntaggedWiredNetworkId = reply.customMappingUntaggedWiredNetworkId ?? '';
    this.customMappingTaggedWiredNetworkIds = [...(reply.customMappingTaggedWiredNetworkIds ?? [])];
    this.networkMappingType = NetworkMappingTypeEnum.read(this.hasNetworks ? undefined : reply.networkMapping);
  }

  /** Returns a warning if a port with a restricted network also carries other networks or has an allow list. */
  static getNetworkRestrictionWarning(
    { untaggedNetworkId, taggedNetworkIdList }: PortNetworkMapping,
    isAllowListEnabled: boolean,
    networks: readonly PortNetwork[],
  ): PortNetworkWarningEnum | null {
    const networkById = new Map(networks.map(network => [network.id, network]));
    const networkIds = taggedNetworkIdList.filter(id => networkById.get(id)?.active);
    if (untaggedNetworkId) networkIds.push(untaggedNetworkId);
    if (!networkIds.some(id => networkById.get(id)?.isRestrictedAccess)) return null;
    if (networkIds.length > 1)
      return isAllowListEnabled
        ? PortNetworkWarningEnum.MULTIPLE_NETWORKS_AND_LOCKED
        : PortNetworkWarningEnum.MULTIPLE_NETWORKS;
    return isAllowListEnabled ? PortNetworkWarningEnum.LOCKED : null;
  }

  /** Returns `this`, typed as the common base class of ports and link aggregations. */
  get virtualPort(): EthernetPortConfig {
    return this;
  }

  get isDirectlyConnectedToDevice() {
    return !!this.directlyConnectedDeviceId;
  }

  get canEditSecurity() {
    return !this.isUplink && !this.isDirectlyConnectedToDevice;
  }

  getName() {
    return this.name;
  }

  setName(name: string) {
    this.name = name;
  }

  getDisplayName() {
    return this.name || this.defaultName;
  }

  getDirectlyConnectedDeviceName() {
    return this.directlyConnectedDeviceName;
  }

  getTaggingForNetwork(network?: PortNetwork): EthernetPortTaggingEnum | undefined {
    if (!network) return undefined;
    if (!network.active) return EthernetPortTaggingEnum.EXCLUDED;
    if (network.id === this.customMappingUntaggedWiredNetworkId) return EthernetPortTaggingEnum.UNTAGGED;
    return this.customMappingTaggedWiredNetworkIds.includes(network.id)
      ? EthernetPortTaggingEnum.TAGGED
      : EthernetPortTaggingEnum.EXCLUDED;
  }

  /** Returns the network mapping without deleted networks. */
  getAdjustedPortNetworkMapping(networks: readonly PortNetwork[]): PortNetworkMapping {
    const ids = new Set(networks.map(({ id }) => id));
    return {
      untaggedNetworkId: ids.has(this.customMappingUntaggedWiredNetworkId)
        ? this.customMappingUntaggedWiredNetworkId
        : null,
      taggedNetworkIdList: this.customMappingTaggedWiredNetworkIds.filter(id => ids.has(id)),
    };
  }

  /** Compares lists by their content, because each call of `prepareData` creates new lists. */
  override shallowEqual(other: EthernetPortConfig) {
    return this.isEqual(other);
  }

  prepareData(): PortSettingsReply {
    return {
      name: this.name,
      userDeactivated: !this.isActive,
      shouldTrustTraffic: !this.isUntrustedProtectionsEnabled,
      protectedPortEnabled: this.isProtectedPortEnabled,
      bpduGuardEnabled: this.isBpduGuardEnabled,
      stormControlEnabled: this.stormControlEnabled,
      networkMapping: (this.hasNetworks ? NetworkMappingTypeEnum.CUSTOM : this.networkMappingType).getApiId() as string,
      customMappingUntaggedWiredNetworkId: this.customMappingUntaggedWiredNetworkId || null,
      customMappingTaggedWiredNetworkIds: [...this.customMappingTaggedWiredNetworkIds.sort()],
    };
  }

  private get hasNetworks() {
    return !!this.customMappingUntaggedWiredNetworkId || this.customMappingTaggedWiredNetworkIds.length > 0;
  }
}
