import { withDefaults } from '@common/backend/replies';
import { ApiSiteCapability } from '@common/wire/access';

import { NetworkTopologyEnum } from './network-topology-enum';

const DEFAULTS = {
  shouldShowWiredNetworks: false,
  shouldShowWirelessNetworks: false,
  maxWatchlistClientNumber: 0,
  maxWirelessNetworkCount: 0,
  maxWirelessBssCount: 0,
  maxWiredNetworkCount: 0,
  maxRestrictedWiredNetworkCount: 0,
  maxNetworkOrClientBandwidthLimitInMbps: 0,
  maxDhcpIpReservationCount: 0,
  maxUserAccountCount: 0,
  maxWirelessNetworkAvailableOn6GHzCount: 0,
  maxGuestPortalAllowedDomainsCount: 0,
};

export interface SiteCapabilitiesRecord extends Partial<typeof DEFAULTS> {
  capabilities?: string[];
}

/** Features that the devices of a site support, and the limits of the site. The site need not be the selected one. */
export class SiteCapabilities extends withDefaults(DEFAULTS) {
  private readonly names: ReadonlySet<string>;

  constructor(record: SiteCapabilitiesRecord = {}) {
    super(record);
    this.names = new Set(record.capabilities);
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
