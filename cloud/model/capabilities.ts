import { ApiSiteCapability } from '@common/wire/access';
import type { Site } from './sites';

/** Capabilities that don't add a feature, but restrict the application. */
const RESTRICTIONS = [ApiSiteCapability.MultiCustomer, ApiSiteCapability.OutdoorRegulatoryInstallation];

export const ALL_CAPABILITIES = Object.values(ApiSiteCapability).filter(
  capability => !RESTRICTIONS.includes(capability),
);

const GATEWAY_CAPABILITIES = [ApiSiteCapability.GatewayConfiguration];
const ADVANCED_GATEWAY_CAPABILITIES = [
  ApiSiteCapability.AdvancedGateway,
  ApiSiteCapability.WanLoadBalancing,
  ApiSiteCapability.WiredGuestPortal,
  ApiSiteCapability.RadiusProfiles,
];

/** Adds or removes the capabilities that depend on the site's gateway. */
export function updateCapabilities(site: Site): void {
  const unsupported = [
    ...(site.network.gateway ? [] : GATEWAY_CAPABILITIES),
    ...(site.network.hasAdvancedGateway ? [] : ADVANCED_GATEWAY_CAPABILITIES),
  ];
  const kept = site.capabilities.filter(capability => !unsupported.includes(capability));
  const added = [...GATEWAY_CAPABILITIES, ...ADVANCED_GATEWAY_CAPABILITIES].filter(
    capability => !unsupported.includes(capability) && !kept.includes(capability),
  );
  site.capabilities = [...kept, ...added];
}

/** Returns the features that a site supports, and its limits, such as the maximum number of networks. */
export function capabilitiesOf(site: Site) {
  return {
    capabilities: site.capabilities,
    shouldShowWiredNetworks: !site.isWirelessOnly,
    shouldShowWirelessNetworks: true,
    maxWatchlistClientNumber: 512,
    maxWirelessNetworkCount: 8,
    maxWirelessBssCount: 14,
    maxWiredNetworkCount: 22,
    maxRestrictedWiredNetworkCount: 8,
    maxNetworkOrClientBandwidthLimitInMbps: 1000,
    maxDhcpIpReservationCount: 32,
    maxUserAccountCount: 5,
    maxWirelessNetworkAvailableOn6GHzCount: 2,
    maxGuestPortalAllowedDomainsCount: 32,
  };
}
