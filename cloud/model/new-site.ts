import { randomBytes, randomUUID } from 'node:crypto';
import { ApiSiteCapability, ApiSiteRole } from '@common/wire/access';
import type { ApiCountryCode } from '@common/wire/countries';
import { ApiDeviceType } from '@common/wire/devices';
import { ApiDay } from '@common/wire/policies';
import { ApiPortSpeed } from '@common/wire/ports';
import type { Account } from './accounts';
import { nowInSeconds } from './alerts';
import { ALL_CAPABILITIES, updateCapabilities } from './capabilities';
import { addDevice, addStack } from './network/changes';
import { type Device, modelOf, type Stack } from './network/device';
import { Network } from './network/network';
import { NetworkBuilder } from './network/network-builder';
import type { GeoLocation, Site } from './sites';

export interface NewSite {
  name: string;
  countryCode: ApiCountryCode;
  timezone: string;
  configuredLocation?: GeoLocation;
  devices: Device[];
  stacks: Stack[];
  /** The device that becomes the gateway of the site. */
  gateway?: Device;
  /** An existing site whose networks, policies and schedules are copied to the new site. */
  source?: Site;
}

/** Creates a site for the user, with a single network unless it clones another site. */
export function createSite(
  account: Account,
  { name, countryCode, timezone, configuredLocation, devices, stacks, gateway, source }: NewSite,
): Site {
  const site: Site = {
    id: randomUUID(),
    name,
    countryCode,
    timezone,
    configuredLocation,
    members: [{ email: account.email, role: ApiSiteRole.Administrator }],
    capabilities: source
      ? ALL_CAPABILITIES.filter(
          capability => capability !== ApiSiteCapability.Policies || source.capabilities.includes(capability),
        )
      : ALL_CAPABILITIES,
    isMaintenanceMode: false,
    deviceWebUiToken: randomBytes(6).toString('hex'),
    maintenance: {
      currentVersion: '3.4.0',
      previousVersion: '3.3.2',
      lastUpdateTime: nowInSeconds(),
      releasedTime: nowInSeconds() - 400 * 3600,
      day: ApiDay.Sunday,
      startTime: '03:00',
      updateDelayInDays: 7,
    },
    isOnline: devices.length + stacks.length > 0,
    createdTime: nowInSeconds(),
    alerts: [],
    network: new Network(),
  };
  const builder = new NetworkBuilder(site, '10.80');
  if (source) copySettings(source.network, builder.network);
  else builder.addWiredNetwork('Local network', 1);
  // add the gateway first and the switches next, so that the other devices can be connected to them
  const rank = (device: Device) => (device === gateway ? 0 : modelOf(device).type === ApiDeviceType.Switch ? 1 : 2);
  for (const device of [...devices].sort((a, b) => rank(a) - rank(b))) addDevice(site, device);
  if (gateway) gateway.isSiteGateway = true;
  for (const stack of stacks) addStack(site, stack);
  if (gateway) builder.addWan('Internet', 1, gateway.ports[0].number, ApiPortSpeed.Mbps1000);
  updateCapabilities(site);
  return site;
}

function copySettings(source: Network, network: Network): void {
  const { wired, wireless, policies, schedules, radios, radioBandMapping, guestPortal } = structuredClone({
    wired: source.wired,
    wireless: source.wireless,
    policies: source.policies,
    schedules: source.schedules,
    radios: source.radios,
    radioBandMapping: source.radioBandMapping,
    guestPortal: source.guestPortal,
  });
  Object.assign(network, { wired, wireless, policies, schedules, radios, radioBandMapping, guestPortal });
}
