import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import type { NetworkTransferredData } from '@common/applications/network-transferred-data';
import { readEach } from '@common/core/lists';
import { deepClone, ifPresent } from '@common/core/records';
import { RadiusServer } from '@common/guest-portal/radius-server';
import { RadiusSettingsBase, RadiusSettingsReply } from '@common/guest-portal/radius-settings-base';
import type { EntityHealth } from '@common/health/entity-health';
import { EffectivePolicyReply, EffectivePolicySchedule } from '@common/policies/effective-policy-schedule';
import type { ScheduleReply } from '@common/schedules/schedule';
import { SiteSchedule } from '@common/schedules/site-schedule';

import { AllowList, AllowListReply } from './allow-list';
import { AllowListStateEnum } from './allow-list-state-enum';
import { BandCombinationEnum } from './band-combination-enum';
import { BandwidthLimitModeEnum } from './bandwidth-limit-mode-enum';
import { BoundAccessPoint, BoundAccessPointReply } from './bound-access-point';
import { compareNetworks, ComparedNetwork } from './compare-networks';
import { IpAddressingModeEnum } from './ip-addressing-mode-enum';
import { NetworkIpSettings, NetworkIpSettingsReply } from './network-ip-settings';
import { NetworkSecurityEnum } from './network-security-enum';
import { NetworkSetupEnum } from './network-setup-enum';
import { NetworkTypeEnum } from './network-type-enum';
import { SecurityLevelEnum } from './security-level-enum';

export interface WirelessNetworkConfigReply extends RadiusSettingsReply, Omit<ScheduleReply, 'id' | 'name'> {
  id?: string;
  networkName?: string;
  isSsidHidden?: boolean;
  isEnabled?: boolean;
  isDeletable?: boolean;
  isWireless?: boolean;
  type?: string;
  authentication?: string;
  security?: string;
  isGuestPortalEnabled?: boolean;
  isCaptivePortalEnabled?: boolean;
  isAssociatedToGuestWiredNetwork?: boolean;
  preSharedKey?: string | null;
  radiusProfileId?: string;
  useVlan?: boolean;
  vlanId?: number | null;
  wiredNetworkId?: string | null;
  ipAddressingMode?: string;
  dhcpScope?: NetworkIpSettingsReply | null;
  networkActivationEffectivePolicy?: EffectivePolicyReply;
  applicationCategoriesEffectivePolicies?: EffectivePolicyReply[];
  isBandwidthLimitEnabled?: boolean;
  bandwidthLimitMode?: string;
  perClientBandwidthLimitInMbps?: number;
  perClientUploadBandwidthLimitInMbps?: number;
  perNetworkDownstreamBandwidthLimitInMbps?: number;
  perNetworkUpstreamBandwidthLimitInMbps?: number;
  blockedApplications?: string[];
  isAvailableOn24GHzRadioBand?: boolean;
  isAvailableOn5GHzRadioBand?: boolean;
  isAvailableOn6GHzRadioBand?: boolean;
  isLegacy80211bRatesEnabled?: boolean;
  isHighEfficiency11axEnabled?: boolean;
  isHighEfficiency11axOfdmaEnabled?: boolean;
  isDynamicMulticastOptimizationEnabled?: boolean;
  isBroadcastOnAllBoundApsOnAllBands?: boolean;
  isAccessRestricted?: boolean;
  isInternetAllowed?: boolean;
  isIntraSubnetTrafficAllowed?: boolean;
  isSpecificDestinationsAllowed?: boolean;
  allowedDestinations?: string[];
  accessPoints?: BoundAccessPointReply[];
  allowList?: AllowListReply;
}

/** The settings of a wireless network. Unknown enum values from the service are sent back unchanged. */
export class WirelessNetworkConfig extends RadiusSettingsBase {
  static readonly NETWORK_NAME_MAX_LENGTH = 32;
  static readonly NETWORK_PSK_MIN_LENGTH = 8;
  static readonly NETWORK_PSK_MAX_LENGTH = 63;
  /** The limits for VLAN IDs also apply to wired networks and WANs. */
  static readonly NETWORK_VLAN_ID_MIN_VALUE = 2;
  static readonly NETWORK_MANAGEMENT_VLAN_ID_MIN_VALUE = 1;
  static readonly NETWORK_VLAN_ID_MAX_VALUE = 4092;
  // the service uses the VLANs of this range itself
  static readonly NETWORK_VLAN_ID_RESERVED_RANGE_MIN_VALUE = 3333;
  static readonly NETWORK_VLAN_ID_RESERVED_RANGE_MAX_VALUE = 3349;
  static readonly NETWORK_ALLOWED_DESTINATIONS_LIST_MAX_SIZE = 5;
  static readonly RADIUS_SERVER_NAS_IDENTIFIER_MAX_LENGTH = RadiusServer.RADIUS_SERVER_NAS_IDENTIFIER_MAX_LENGTH;
  /**
   * Number of network identifiers (BSSIDs) that an Enhanced Open network uses on each radio. Other networks use one.
   */
  static readonly OWE_BSS_COUNT = 2;

  declare radiusServerPrimary: RadiusServer;
  declare radiusServerSecondary: RadiusServer;

  readonly id: string;
  readonly setup = NetworkSetupEnum.WIRELESS;
  readonly isDeletable: boolean;
  readonly isWireless: boolean;
  readonly isAssociatedToGuestWiredNetwork: boolean;
  readonly networkActivationEffectivePolicy?: EffectivePolicySchedule;
  readonly applicationCategoriesEffectivePolicies: EffectivePolicySchedule[];
  readonly effectivePoliciesCount: number;
  readonly health?: EntityHealth;
  blockedApplications?: ApplicationCategoryEnum[];
  transferredData?: NetworkTransferredData;

  ssid?: string;
  isSsidHidden: boolean;
  active: boolean;
  type: NetworkTypeEnum;
  security: NetworkSecurityEnum;
  preSharedKey: string;
  radiusProfileId?: string;
  isGuestPortalEnabled: boolean;
  schedule: SiteSchedule;
  boundAccessPoints: BoundAccessPoint[];
  private storedAllowList?: AllowList;

  useVlan: boolean;
  vlanId?: number | null;
  /** The wired network to which this network is assigned. `null` removes the assignment. */
  wiredNetworkId?: string | null;
  ipAddressingMode: IpAddressingModeEnum;
  dhcpScope?: NetworkIpSettings;

  isBandwidthLimitEnabled: boolean;
  bandwidthLimitMode: BandwidthLimitModeEnum;
  perClientDownstreamBandwidthUsageLimit?: number;
  perClientUpstreamBandwidthUsageLimit?: number;
  perNetworkDownstreamBandwidthLimitInMbps?: number;
  perNetworkUpstreamBandwidthLimitInMbps?: number;

  isAvailableOn24GHzRadioBand: boolean;
  isAvailableOn5GHzRadioBand: boolean;
  isAvailableOn6GHzRadioBand: boolean;
  isLegacy80211bRatesEnabled: boolean;
  isHighEfficiency11axEnabled: boolean;
  isHighEfficiency11axOfdmaEnabled: boolean;
  isDynamicMulticastOptimizationEnabled: boolean;
  isBroadcastOnAllBoundApsOnAllBands: boolean;

  isRestrictedAccess: boolean;
  isInternetAllowed?: boolean;
  isIntraSubnetTrafficAllowed?: boolean;
  isSpecificDestinationsAllowed?: boolean;
  allowedDestinations: string[];

  constructor(private readonly reply: WirelessNetworkConfigReply) {
    super(reply);
    this.id = reply.id ?? '';
    this.isDeletable = !!reply.isDeletable;
    this.isWireless = !!reply.isWireless;
    this.isAssociatedToGuestWiredNetwork = !!reply.isAssociatedToGuestWiredNetwork;
    this.networkActivationEffectivePolicy = EffectivePolicySchedule.from(reply.networkActivationEffectivePolicy);
    this.applicationCategoriesEffectivePolicies = readEach(
      reply.applicationCategoriesEffectivePolicies,
      policy => new EffectivePolicySchedule(policy),
    );
    const categoryPolicies = new Set(this.applicationCategoriesEffectivePolicies.map(({ policy }) => policy.id));
    this.effectivePoliciesCount = categoryPolicies.size + (this.networkActivationEffectivePolicy ? 1 : 0);
    this.blockedApplications = reply.blockedApplications?.map(
      category => ApplicationCategoryEnum.fromApiId(category) ?? ApplicationCategoryEnum.UNKNOWN,
    );

    this.ssid = reply.networkName;
    this.isSsidHidden = reply.isSsidHidden ?? false;
    this.active = !!reply.isEnabled;
    this.type = NetworkTypeEnum.read(reply.type, NetworkTypeEnum.MAIN);
    this.security = NetworkSecurityEnum.fromApiIds(reply.authentication, reply.security);
    this.preSharedKey = reply.preSharedKey ?? '';
    this.radiusProfileId = reply.radiusProfileId;
    this.isGuestPortalEnabled = !!reply.isGuestPortalEnabled;
    const { schedule, weekSchedule, activeSchedule } = reply;
    this.schedule = new SiteSchedule({
      schedule: { schedule, weekSchedule, activeSchedule },
      useLegacyTimeRange: true,
    });
    this.boundAccessPoints = readEach(reply.accessPoints, accessPoint => new BoundAccessPoint(accessPoint));
    this.storedAllowList = ifPresent(reply.allowList, allowList => new AllowList(allowList));

    this.useVlan = reply.useVlan ?? false;
    this.vlanId = reply.vlanId;
    this.wiredNetworkId = reply.wiredNetworkId;
    this.ipAddressingMode = IpAddressingModeEnum.read(
      reply.ipAddressingMode,
      WirelessNetworkConfig.getDefaultIpAddressingMode(this.type),
    );
    this.dhcpScope = ifPresent(reply.dhcpScope, scope => new NetworkIpSettings(scope));

    this.isBandwidthLimitEnabled = reply.isBandwidthLimitEnabled ?? false;
    this.bandwidthLimitMode = BandwidthLimitModeEnum.fromApiId(reply.bandwidthLimitMode);
    this.perClientDownstreamBandwidthUsageLimit = reply.perClientBandwidthLimitInMbps;
    this.perClientUpstreamBandwidthUsageLimit = reply.perClientUploadBandwidthLimitInMbps;
    this.perNetworkDownstreamBandwidthLimitInMbps = reply.perNetworkDownstreamBandwidthLimitInMbps;
    this.perNetworkUpstreamBandwidthLimitInMbps = reply.perNetworkUpstreamBandwidthLimitInMbps;

    this.isAvailableOn24GHzRadioBand = reply.isAvailableOn24GHzRadioBand ?? true;
    this.isAvailableOn5GHzRadioBand = reply.isAvailableOn5GHzRadioBand ?? true;
    this.isAvailableOn6GHzRadioBand = !!reply.isAvailableOn6GHzRadioBand;
    this.isLegacy80211bRatesEnabled = !!reply.isLegacy80211bRatesEnabled;
    this.isHighEfficiency11axEnabled = reply.isHighEfficiency11axEnabled ?? true;
    this.isHighEfficiency11axOfdmaEnabled = !!reply.isHighEfficiency11axOfdmaEnabled;
    this.isDynamicMulticastOptimizationEnabled = !!reply.isDynamicMulticastOptimizationEnabled;
    this.isBroadcastOnAllBoundApsOnAllBands = reply.isBroadcastOnAllBoundApsOnAllBands ?? true;

    this.isRestrictedAccess = reply.isAccessRestricted ?? this.type === NetworkTypeEnum.GUEST;
    this.isInternetAllowed = reply.isInternetAllowed;
    this.isIntraSubnetTrafficAllowed = reply.isIntraSubnetTrafficAllowed;
    this.isSpecificDestinationsAllowed = reply.isSpecificDestinationsAllowed;
    this.allowedDestinations = [...(reply.allowedDestinations ?? [])];
  }

  static getDefaultIpAddressingMode(type: NetworkTypeEnum) {
    return type === NetworkTypeEnum.GUEST ? IpAddressingModeEnum.INTERNAL : IpAddressingModeEnum.NETWORK;
  }

  static getDefaultSecurityFromNetwork(type: NetworkTypeEnum) {
    return type === NetworkTypeEnum.GUEST ? NetworkSecurityEnum.ENHANCED_OPEN : NetworkSecurityEnum.WPA3_PERSONAL;
  }

  /**
   * The allow list, or `undefined` if the network can't have one. Only employee networks with a password can have an
   * allow list.
   */
  get allowList() {
    const canHaveOne =
      this.type.shown === NetworkTypeEnum.MAIN &&
      this.security.authenticationLevel === SecurityLevelEnum.NETWORK_PASSWORD;
    return canHaveOne && this.storedAllowList?.allowListState !== AllowListStateEnum.FORBIDDEN
      ? this.storedAllowList
      : undefined;
  }

  set allowList(allowList: AllowList | undefined) {
    this.storedAllowList = allowList;
  }

  get bssCount() {
    return this.security === NetworkSecurityEnum.ENHANCED_OPEN ? WirelessNetworkConfig.OWE_BSS_COUNT : 1;
  }

  get radioFrequencyBand() {
    return BandCombinationEnum.fromRadioBandAvailabilityValues(
      this.isAvailableOn24GHzRadioBand,
      this.isAvailableOn5GHzRadioBand,
      this.isAvailableOn6GHzRadioBand,
    );
  }

  getId() {
    return this.id;
  }

  getName() {
    return this.ssid ?? '';
  }

  /**
   * Whether the user can add clients to the allow list or remove them. While the user edits a copy of the network, call
   * this method on the stored network and pass the copy as `edited`: both must be active and have an allow list.
   */
  canEditAllowListClient(edited?: WirelessNetworkConfig): boolean {
    return this.active && !!this.allowList && (!edited || edited.canEditAllowListClient());
  }

  assignDefaultIpAddressingMode(mode = WirelessNetworkConfig.getDefaultIpAddressingMode(this.type)) {
    this.ipAddressingMode = mode;
  }

  compareTo(other?: ComparedNetwork) {
    return other ? compareNetworks(this, other) : -1;
  }

  clone(): this {
    return deepClone(this);
  }

  prepareData(): object {
    const isGuest = this.type === NetworkTypeEnum.GUEST;
    const isAccessRestricted = this.isRestrictedAccess ?? isGuest;
    return {
      ...this.prepareSecurity(),
      networkName: this.ssid,
      isEnabled: this.active,
      useVlan: this.useVlan,
      vlanId: this.vlanId,
      wiredNetworkId: this.wiredNetworkId,
      isSsidHidden: this.isSsidHidden,
      isWireless: this.isWireless,
      type: this.type.getApiId(),
      preSharedKey: this.preSharedKey,
      // keep the captive portal of a network whose type this version doesn't know
      isCaptivePortalEnabled: isGuest
        ? this.isGuestPortalEnabled
        : this.type !== NetworkTypeEnum.MAIN && !!this.reply.isCaptivePortalEnabled,
      ...(isGuest && { isGuestPortalEnabled: this.isGuestPortalEnabled }),
      ipAddressingMode: this.ipAddressingMode.getApiId(),
      ...this.prepareRadioBands(),
      isLegacy80211bRatesEnabled: this.isLegacy80211bRatesEnabled,
      isHighEfficiency11axEnabled: this.isHighEfficiency11axEnabled,
      isHighEfficiency11axOfdmaEnabled: this.isHighEfficiency11axOfdmaEnabled,
      isDynamicMulticastOptimizationEnabled: this.isDynamicMulticastOptimizationEnabled,
      isBroadcastOnAllBoundApsOnAllBands: this.isBroadcastOnAllBoundApsOnAllBands,
      accessPoints: this.boundAccessPoints.map(accessPoint => accessPoint.prepareData()),
      ...(this.security.authenticationLevel === SecurityLevelEnum.AUTHENTICATION_SERVER && {
        radiusProfileId: this.radiusProfileId,
        ...this.prepareRadiusServers(),
        ...this.prepareNas(),
      }),
      ...(this.ipAddressingMode.shown === IpAddressingModeEnum.INTERNAL &&
        this.dhcpScope && { dhcpScope: this.dhcpScope.prepareData() }),
      ...this.schedule.prepareBothKinds(this),
      isBandwidthLimitEnabled: this.isBandwidthLimitEnabled,
      ...(this.isBandwidthLimitEnabled && this.prepareBandwidthLimit()),
      isAccessRestricted,
      isInternetAllowed: this.isInternetAllowed ?? isAccessRestricted,
      isIntraSubnetTrafficAllowed: this.isIntraSubnetTrafficAllowed,
      isSpecificDestinationsAllowed: this.isSpecificDestinationsAllowed,
      allowedDestinations: this.allowedDestinations,
      allowList: this.allowList?.prepareData(),
    };
  }

  /**
   * Returns the values for authentication and security, which belong together. If the user hasn't changed the security,
   * returns the stored values, because this version of the application may not know them.
   */
  private prepareSecurity() {
    const { authentication, security } = this.reply;
    const isUnchanged =
      (authentication || security) && NetworkSecurityEnum.fromApiIds(authentication, security) === this.security;
    if (isUnchanged) return { authentication, security };
    return {
      authentication: this.security.authenticationLevel.getApiId(),
      security: this.security.securityType.getApiId(),
    };
  }

  /**
   * Switches off the 6 GHz band if the network doesn't use WPA3, which this band requires. If 6 GHz was its only band,
   * switches on the others.
   */
  private prepareRadioBands() {
    const isOn6GHz = this.isAvailableOn6GHzRadioBand && this.security.isWpa3Enabled;
    const isOnOtherBands = this.isAvailableOn24GHzRadioBand || this.isAvailableOn5GHzRadioBand;
    const hasNoBand = this.isAvailableOn6GHzRadioBand && !isOn6GHz && !isOnOtherBands;
    return {
      isAvailableOn24GHzRadioBand: this.isAvailableOn24GHzRadioBand || hasNoBand,
      isAvailableOn5GHzRadioBand: this.isAvailableOn5GHzRadioBand || hasNoBand,
      isAvailableOn6GHzRadioBand: isOn6GHz,
    };
  }

  private prepareBandwidthLimit() {
    const bandwidthLimitMode = this.bandwidthLimitMode.getApiId();
    if (this.bandwidthLimitMode === BandwidthLimitModeEnum.PER_CLIENT) {
      return {
        bandwidthLimitMode,
        perClientBandwidthLimitInMbps: this.perClientDownstreamBandwidthUsageLimit,
        perClientUploadBandwidthLimitInMbps: this.perClientUpstreamBandwidthUsageLimit,
      };
    }
    return {
      bandwidthLimitMode,
      perNetworkDownstreamBandwidthLimitInMbps: this.perNetworkDownstreamBandwidthLimitInMbps,
      perNetworkUpstreamBandwidthLimitInMbps: this.perNetworkUpstreamBandwidthLimitInMbps,
    };
  }
}
