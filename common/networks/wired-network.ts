import type { NetworkTransferredData } from '@common/applications/network-transferred-data';
import { compareNullsLast, naturalCompare, numericCompare } from '@common/core/comparators';
import { ConfigRecordBase } from '@common/core/config-record-base';
import type { IpSubnetBody } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { deepClone, ifPresent } from '@common/core/records';
import { readName } from '@common/core/texts';
import type { EntityHealth } from '@common/health/entity-health';

import { compareNetworks, ComparedNetwork } from './compare-networks';
import { DevicePortMappings, DevicePortMappingsBody } from './device-port-mappings';
import { IpAddressingModeEnum } from './ip-addressing-mode-enum';
import { IpRoutingConfig, IpRoutingConfigBody } from './ip-routing-config';
import { NetworkIpSettings, NetworkIpSettingsReply } from './network-ip-settings';
import { NetworkSetupEnum } from './network-setup-enum';
import { SubnetConfig } from './subnet-config';
import { WiredNetworkTypeEnum } from './wired-network-type-enum';
import { WirelessNetwork, WirelessNetworkReply } from './wireless-network';

export interface WiredNetworkReply {
  id?: string;
  wiredNetworkName?: string;
  isManagement?: boolean;
  isEnabled?: boolean;
  isDeletable?: boolean;
  type?: string;
  vlanId?: number | null;
  vlanIdCanBeChanged?: boolean;
  useDhcpScope?: boolean;
  dhcpScope?: NetworkIpSettingsReply | null;
  shouldApplyNetworkSecurityProtections?: boolean;
  isIpRoutingEnabled?: boolean;
  ipRoutingConfig?: IpRoutingConfigBody;
  ipRoutingState?: IpSubnetBody;
  isIgmpSnoopingEnabled?: boolean;
  wirelessNetworks?: WirelessNetworkReply[];
  isAccessRestricted?: boolean;
  isInternetAllowed?: boolean;
  isIntraSubnetTrafficAllowed?: boolean;
  isSpecificDestinationsAllowed?: boolean;
  allowedDestinations?: string[];
  isGuestPortalIncompatible?: boolean;
  isGuestPortalEnabled?: boolean;
  devicePortMappings?: DevicePortMappingsBody[];
}

/**
 * The settings of a wired network. The subclass `WiredNetworkEntity` adds health, usage and shared services. Unknown
 * enum values from the service are sent back unchanged.
 */
export class WiredNetwork extends ConfigRecordBase {
  readonly networkKind = 'wired';
  readonly id: string;
  readonly setup = NetworkSetupEnum.WIRED;
  readonly isTemplate = false;
  readonly isManagement: boolean;
  readonly isDeletable: boolean;
  readonly vlanIdCanBeChanged: boolean;
  /** The subnet that the switches currently route. */
  readonly ipRoutingState?: SubnetConfig;
  readonly isGuestPortalIncompatible: boolean;
  /** The wireless networks that this network carries. */
  wirelessNetworks: WirelessNetwork[];
  readonly health?: EntityHealth;
  readonly transferredData?: NetworkTransferredData;

  wiredNetworkName?: string;
  active: boolean;
  type: WiredNetworkTypeEnum;
  vlanId?: number | null;
  useDhcpScope: boolean;
  dhcpScope?: NetworkIpSettings;
  shouldApplyNetworkSecurityProtections: boolean;
  isIpRoutingEnabled: boolean;
  ipRoutingConfig: IpRoutingConfig;
  isIgmpSnoopingEnabled: boolean;
  isRestrictedAccess: boolean;
  isInternetAllowed: boolean;
  isIntraSubnetTrafficAllowed: boolean;
  isSpecificDestinationsAllowed: boolean;
  allowedDestinations: string[];
  isGuestPortalEnabled: boolean;
  devicePortMappings: DevicePortMappings[];

  constructor(private readonly reply: WiredNetworkReply) {
    super();
    this.id = reply.id ?? '';
    this.isManagement = !!reply.isManagement;
    this.isDeletable = !!reply.isDeletable;
    this.vlanIdCanBeChanged = !!reply.vlanIdCanBeChanged;
    this.ipRoutingState = ifPresent(reply.ipRoutingState, subnet => new SubnetConfig(subnet));
    this.isGuestPortalIncompatible = !!reply.isGuestPortalIncompatible;
    this.wirelessNetworks = readEach(reply.wirelessNetworks, network => new WirelessNetwork(network));

    this.wiredNetworkName = readName(reply.wiredNetworkName);
    this.active = !!reply.isEnabled;
    this.type = WiredNetworkTypeEnum.read(reply.type);
    this.vlanId = reply.vlanId;
    this.useDhcpScope = !!reply.useDhcpScope;
    this.dhcpScope = ifPresent(reply.dhcpScope, scope => new NetworkIpSettings(scope));
    this.shouldApplyNetworkSecurityProtections = !!reply.shouldApplyNetworkSecurityProtections;
    this.isIpRoutingEnabled = !!reply.isIpRoutingEnabled;
    this.ipRoutingConfig = new IpRoutingConfig(reply.ipRoutingConfig);
    this.isIgmpSnoopingEnabled = !!reply.isIgmpSnoopingEnabled;
    this.isRestrictedAccess = !!reply.isAccessRestricted;
    this.isInternetAllowed = !!reply.isInternetAllowed;
    this.isIntraSubnetTrafficAllowed = !!reply.isIntraSubnetTrafficAllowed;
    this.isSpecificDestinationsAllowed = !!reply.isSpecificDestinationsAllowed;
    this.allowedDestinations = [...(reply.allowedDestinations ?? [])];
    this.isGuestPortalEnabled = !this.isGuestPortalIncompatible && !!reply.isGuestPortalEnabled;
    this.devicePortMappings = readEach(reply.devicePortMappings, device => new DevicePortMappings(device));
  }

  static vlanIdComparator(this: void, a: WiredNetwork, b: WiredNetwork) {
    return compareNullsLast(a.vlanId, b.vlanId, numericCompare);
  }

  static bridgedWirelessNetworkCompare(this: void, a: WirelessNetwork, b: WirelessNetwork) {
    return naturalCompare(a.getName(), b.getName());
  }

  /** Wireless networks whose clients use the subnet of this network. */
  get bridgedWirelessNetworks() {
    return this.wirelessNetworks
      .filter(network => network.ipAddressingMode.shown === IpAddressingModeEnum.NETWORK)
      .sort(WiredNetwork.bridgedWirelessNetworkCompare);
  }

  /** Wireless networks with a separate subnet for their clients. */
  get nattedWirelessNetworks() {
    return this.wirelessNetworks.filter(network => network.ipAddressingMode.shown === IpAddressingModeEnum.INTERNAL);
  }

  get name() {
    return this.getName();
  }

  get isVoiceNetwork() {
    return this.type === WiredNetworkTypeEnum.VOICE;
  }

  getId() {
    return this.id;
  }

  getName() {
    return this.wiredNetworkName ?? '';
  }

  compareTo(other?: ComparedNetwork) {
    return other ? compareNetworks(this, other) : -1;
  }

  clone(): this {
    return deepClone(this);
  }

  /**
   * Whether requests contain the DHCP scope. `false` for a new network without DHCP, and if the user switches DHCP off:
   * the service then removes the scope. If DHCP was already off, the stored scope is sent back unchanged.
   */
  private get isScopeSent() {
    return this.useDhcpScope || (!!this.id && !this.reply.useDhcpScope);
  }

  prepareData() {
    return {
      wiredNetworkName: this.wiredNetworkName,
      isEnabled: this.active,
      type: this.type.getApiId(),
      shouldApplyNetworkSecurityProtections: this.shouldApplyNetworkSecurityProtections,
      vlanId: this.vlanId,
      useDhcpScope: this.useDhcpScope,
      dhcpScope: (this.isScopeSent && this.dhcpScope?.prepareData()) || null,
      isAccessRestricted: this.isRestrictedAccess,
      isInternetAllowed: this.isInternetAllowed,
      isIntraSubnetTrafficAllowed: this.isIntraSubnetTrafficAllowed,
      isSpecificDestinationsAllowed: this.isSpecificDestinationsAllowed,
      allowedDestinations: this.allowedDestinations,
      isIpRoutingEnabled: this.isIpRoutingEnabled,
      ipRoutingConfig: this.ipRoutingConfig.prepareData(),
      devicePortMappings: this.devicePortMappings.map(device => device.prepareData()),
      // if the guest portal can't be used with this network, it appears as off, but the stored setting must not change
      isGuestPortalEnabled: this.isGuestPortalIncompatible
        ? this.reply.isGuestPortalEnabled
        : this.isGuestPortalEnabled,
      isIgmpSnoopingEnabled: this.isIgmpSnoopingEnabled,
    };
  }
}
