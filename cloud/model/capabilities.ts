import type { Site } from './sites';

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
