import { ApiSiteCapability } from '@common/wire/access';

import { NetworkTopologyEnum } from './network-topology-enum';

export interface SiteCapabilitiesRecord {
  capabilities?: string[];
  shouldShowWiredNetworks?: boolean;
  shouldShowWirelessNetworks?: boolean;
  maxWatchlistClientNumber?: number;
  maxWirelessNetworkCount?: number;
  maxWirelessBssCount?: number;
  maxWiredNetworkCount?: number;
  maxRestrictedWiredNetworkCount?: number;
  maxNetworkOrClientBandwidthLimitInMbps?: number;
  maxDhcpIpReservationCount?: number;
  maxUserAccountCount?: number;
  maxWirelessNetworkAvailableOn6GHzCount?: number;
  maxGuestPortalAllowedDomainsCount?: number;
}

/** What the devices of a site allow and how much of it, whether the site is selected or not. */
export class SiteCapabilities {
  private readonly names: ReadonlySet<string>;
  readonly shouldShowWiredNetworks: boolean;
  readonly shouldShowWirelessNetworks: boolean;
  readonly maxWatchlistClientNumber: number;
  readonly maxWirelessNetworkCount: number;
  readonly maxWirelessBssCount: number;
  readonly maxWiredNetworkCount: number;
  readonly maxRestrictedWiredNetworkCount: number;
  readonly maxNetworkOrClientBandwidthLimitInMbps: number;
  readonly maxDhcpIpReservationCount: number;
  readonly maxUserAccountCount: number;
  readonly maxWirelessNetworkAvailableOn6GHzCount: number;
  readonly maxGuestPortalAllowedDomainsCount: number;

  constructor(record: SiteCapabilitiesRecord = {}) {
    this.names = new Set(record.capabilities);
    this.shouldShowWiredNetworks = record.shouldShowWiredNetworks ?? false;
    this.shouldShowWirelessNetworks = record.shouldShowWirelessNetworks ?? false;
    this.maxWatchlistClientNumber = record.maxWatchlistClientNumber ?? 0;
    this.maxWirelessNetworkCount = record.maxWirelessNetworkCount ?? 0;
    this.maxWirelessBssCount = record.maxWirelessBssCount ?? 0;
    this.maxWiredNetworkCount = record.maxWiredNetworkCount ?? 0;
    this.maxRestrictedWiredNetworkCount = record.maxRestrictedWiredNetworkCount ?? 0;
    this.maxNetworkOrClientBandwidthLimitInMbps = record.maxNetworkOrClientBandwidthLimitInMbps ?? 0;
    this.maxDhcpIpReservationCount = record.maxDhcpIpReservationCount ?? 0;
    this.maxUserAccountCount = record.maxUserAccountCount ?? 0;
    this.maxWirelessNetworkAvailableOn6GHzCount = record.maxWirelessNetworkAvailableOn6GHzCount ?? 0;
    this.maxGuestPortalAllowedDomainsCount = record.maxGuestPortalAllowedDomainsCount ?? 0;
  }

  hasCapability(name: string) {
    return this.names.has(name);
  }

  hasAllCapabilities(...names: string[]) {
    return names.every(name => this.names.has(name));
  }

  hasAnyCapabilities(...names: string[]) {
    return names.some(name => this.names.has(name));
  }

  getNetworkTopology() {
    if (!this.shouldShowWiredNetworks) return NetworkTopologyEnum.WIRELESS;
    return this.shouldShowWirelessNetworks ? NetworkTopologyEnum.WIRELESS_AND_WIRED : NetworkTopologyEnum.WIRED;
  }

  get isSiteWiredOnly() {
    return this.getNetworkTopology() === NetworkTopologyEnum.WIRED;
  }

  get isSiteWirelessOnly() {
    return this.getNetworkTopology() === NetworkTopologyEnum.WIRELESS;
  }

  get isSiteWirelessAndWired() {
    return this.getNetworkTopology() === NetworkTopologyEnum.WIRELESS_AND_WIRED;
  }

  get isSiteWiFiRouterWirelessOnly() {
    return this.hasGatewayConfigurationCapability && this.isSiteWirelessOnly;
  }

  get hasGatewayConfigurationCapability() {
    return this.hasCapability(ApiSiteCapability.GatewayConfiguration);
  }

  get hasAdvancedGatewayConfigurationCapability() {
    return this.hasCapability(ApiSiteCapability.AdvancedGateway);
  }

  get hasWiredGuestPortalCapability() {
    return this.hasCapability(ApiSiteCapability.WiredGuestPortal);
  }

  get hasPoliciesCapability() {
    return this.hasCapability(ApiSiteCapability.Policies);
  }

  get hasRadiusProfilesCapability() {
    return this.hasCapability(ApiSiteCapability.RadiusProfiles);
  }

  get hasApplicationsVisibilityCapability() {
    return this.hasAdvancedGatewayConfigurationCapability || !this.isSiteWiredOnly;
  }
}
