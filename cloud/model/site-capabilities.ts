import { ApiSiteCapability } from '@common/wire/access';
import type { Site } from './sites';

export const ALL_CAPABILITIES = Object.values(ApiSiteCapability).filter(
  capability => capability !== ApiSiteCapability.MultiCustomer,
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
