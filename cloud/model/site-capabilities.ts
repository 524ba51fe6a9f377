import { ApiSiteCapability } from '@common/wire/access';
import type { Site } from './sites';

export const EVERYTHING = Object.values(ApiSiteCapability).filter(
  capability => capability !== ApiSiteCapability.MultiCustomer,
);

const OF_ANY_GATEWAY = [ApiSiteCapability.GatewayConfiguration];
const OF_ADVANCED_GATEWAYS = [
  ApiSiteCapability.AdvancedGateway,
  ApiSiteCapability.WanLoadBalancing,
  ApiSiteCapability.WiredGuestPortal,
  ApiSiteCapability.RadiusProfiles,
];

/** Adds or removes the capabilities that depend on the site's gateway. */
export function fitCapabilities(site: Site): void {
  const lacking = [
    ...(site.network.gateway ? [] : OF_ANY_GATEWAY),
    ...(site.network.hasAdvancedGateway ? [] : OF_ADVANCED_GATEWAYS),
  ];
  const own = site.capabilities.filter(capability => !lacking.includes(capability));
  const gained = [...OF_ANY_GATEWAY, ...OF_ADVANCED_GATEWAYS].filter(
    capability => !lacking.includes(capability) && !own.includes(capability),
  );
  site.capabilities = [...own, ...gained];
}
