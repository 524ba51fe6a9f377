/** Endpoints for creating a site from devices near the phone, and for cloning a site. */
import Type, { type Static } from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiCountryCode } from '@common/wire/countries';
import { ApiDeviceIgnoredReason, ApiDeviceType } from '@common/wire/devices';
import { ApiPotentialSiteAction, ApiPotentialSiteError as Reason } from '@common/wire/sites';
import { oneOf } from '../validation';
import type { Account } from '../model/accounts';
import { nowInSeconds } from '../model/alerts';
import type { Model } from '../model/model';
import type { Nearby } from '../model/nearby';
import { type Device, modelOf } from '../model/network/device';
import { createSite } from '../model/new-site';
import { isSupported } from '../model/places';
import type { Site } from '../model/sites';
import { badRequest, conflict } from '../http-error';
import { MAX_DEVICES } from './access';
import {
  detectionRecord,
  type FoundDevice,
  FoundDevices,
  foundSince,
  matches,
  potentialDeviceRecord,
} from './found-devices';
import type { Rest } from './rest';
import { GeoLocation, siteRecord } from './sites';

const Detection = Type.Object({
  detectedDevices: FoundDevices,
  regulatoryDomain: Type.Optional(oneOf(ApiCountryCode)),
  clonedSiteId: Type.Optional(Type.String()),
});

const Creation = Type.Object({
  siteName: Type.String({ minLength: 1, maxLength: 64 }),
  regulatoryDomain: oneOf(ApiCountryCode),
  timezoneIana: Type.Optional(Type.String()),
  deviceIds: Type.Optional(Type.Array(Type.String())),
  gatewayId: Type.Optional(Type.String()),
  configuredLocation: Type.Optional(GeoLocation),
});

export function newSites(rest: Rest): void {
  rest.account.action('potentialSite', ApiPotentialSiteAction.Map, { body: Detection }, ({ model, body }) =>
    detect(model, body.detectedDevices),
  );

  rest.account.post('initialSetup', { body: Creation }, ({ model, account, body }) => create(model, account, body));

  rest.site.post(
    'siteCloning',
    { permission: ApiSitePermission.SitesExecuteCloneSite, body: Creation },
    ({ model, account, site, body }) => create(model, account, body, site),
  );
}

function detect({ nearby, sites }: Model, found: FoundDevice[]): object {
  const detected = nearby.devices.filter(device => found.some(one => matches(device, one)));
  const stacks = nearby.stacks.filter(({ members }) => members.some(member => detected.includes(member)));
  const usable = detected.filter(device => !nearby.ignoredReasons.has(device));
  const free = withDevicesAround(usable, nearby).filter(({ stack }) => !stack);
  const gateways = free.filter(device => modelOf(device).type === ApiDeviceType.Gateway);
  const ignored = [
    ...detected.flatMap(device => ignoredRecord(device, nearby.ignoredReasons.get(device))),
    ...sites.all
      .flatMap(({ network }) => network.devices)
      .filter(device => found.some(one => matches(device, one)))
      .flatMap(device => ignoredRecord(device, ApiDeviceIgnoredReason.DeviceAlreadyInASite)),
    ...(gateways.length > 1
      ? gateways.flatMap(device => ignoredRecord(device, ApiDeviceIgnoredReason.DeviceMultipleAdvancedGateways))
      : []),
  ];
  const devices = gateways.length > 1 ? free.filter(device => !gateways.includes(device)) : free;
  return detectionRecord(
    'potential-site',
    devices.map(device => potentialDeviceRecord(device)),
    stacks,
    ignored,
  );
}

/** Adds the devices that the service has found on the same network. */
function withDevicesAround(found: Device[], nearby: Nearby): Device[] {
  if (!found.length) return found;
  nearby.searchTime ??= nowInSeconds();
  const others = nearby.devicesOnNetwork.filter(device => !found.includes(device));
  return [...found, ...foundSince(nearby.searchTime, others)];
}

const ignoredRecord = (device: Device, ignoredReason?: ApiDeviceIgnoredReason) =>
  ignoredReason ? [{ ...potentialDeviceRecord(device), ignoredReason }] : [];

function create(model: Model, account: Account, body: Static<typeof Creation>, source?: Site): object {
  const { nearby, sites } = model;
  if (sites.of(account).some(({ name }) => name === body.siteName))
    throw conflict('There already is a site with this name');
  if (!isSupported(body.regulatoryDomain)) throw creationError(Reason.UnsupportedCountry);
  const selected = [...new Set(body.deviceIds)].map(id => {
    const device = nearby.devices.find(one => one.id === id);
    if (!device)
      throw creationError(
        sites.all.some(({ network }) => network.device(id)) ? Reason.DeviceOnAnotherSite : Reason.DeviceNotFounded,
      );
    if (nearby.ignoredReasons.has(device)) throw creationError(Reason.DeviceOnAnotherSite);
    return device;
  });
  if (selected.length > MAX_DEVICES) throw creationError(Reason.DeviceNumberLimitExceeded);
  const gateway = selected.find(({ id }) => id === body.gatewayId);
  const stacks = nearby.stacks.filter(({ members }) => members.some(member => selected.includes(member)));
  nearby.remove(selected);
  const site = createSite(account, {
    name: body.siteName,
    countryCode: body.regulatoryDomain,
    timezone: body.timezoneIana ?? 'UTC',
    configuredLocation: body.configuredLocation,
    devices: selected.filter(({ stack }) => !stack),
    stacks,
    gateway,
    source,
  });
  sites.add(site);
  return siteRecord(model, site, account);
}

const creationError = (error: Reason) => badRequest(`The site can't be created: ${error}`, { error });
