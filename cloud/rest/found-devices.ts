/** Devices near a site: to extend it, or to replace one that it has. */
import Type from 'typebox';
import { ApiCompatibilitySeverity as Severity, ApiSitePermission } from '@common/wire/access';
import { ApiDeviceType, ApiReplaceCompatibility as Compatibility, ApiReplaceDeviceAction } from '@common/wire/devices';
import { ApiExtendNetworkAction } from '@common/wire/networks';
import { nowInSeconds } from '../model/alerts';
import { adopt, replace } from '../model/network/changes';
import { type Device, flagsOf, modelOf } from '../model/network/device';
import type { Site } from '../model/sites';
import { conflict, notFound } from '../refusal';
import { MAX_DEVICES } from './access';
import { deviceOf } from './inventory';
import type { Rest } from './rest';

const SECONDS_BETWEEN_FINDS = 4;

const FoundDevices = Type.Array(Type.Object({ serialNumber: Type.String(), macAddress: Type.String(), bleMacAddress: Type.String(), bleRssi: Type.Number() }));

export function foundDevices(rest: Rest): void {
  rest.site.get('extendNetwork', ({ site }) => search(site));

  rest.site.put(
    'extendNetwork',
    { may: ApiSitePermission.ExtendNetworkUpdateAll, body: Type.Object({ extendNetworkEnabled: Type.Boolean(), isExtendNetworkOutdoorMesh: Type.Boolean() }) },
    ({ site, body }) => {
      site.network.searchTime = body.extendNetworkEnabled ? (site.network.searchTime ?? nowInSeconds()) : undefined;
      site.network.isOutdoorSearch = body.isExtendNetworkOutdoorMesh;
      return search(site);
    },
  );

  rest.site.action(
    'extendNetwork',
    ApiExtendNetworkAction.JoinNetwork,
    {
      may: ApiSitePermission.ExtendNetworkExecuteAll,
      body: Type.Object({ macAddresses: Type.Array(Type.String()), availableDeviceStackIds: Type.Array(Type.String()), gatewayId: Type.Optional(Type.String()) }),
    },
    ({ site, body }) => {
      const { network } = site;
      const devices = body.macAddresses.map(id => network.found.find(device => device.id === id || device.macAddress === id.toLowerCase()));
      if (devices.includes(undefined)) throw notFound('Device');
      if (network.devices.length + devices.length > MAX_DEVICES) throw conflict('The site has as many devices as it may');
      for (const device of devices) adopt(site, device!);
    },
  );

  rest.site.get('replaceDevice/:deviceId', call => {
    const old = deviceOf(call);
    return candidates(call.site, old, call.site.network.found.filter(device => severityOf(old, device) !== Severity.Incompatible));
  });

  rest.site.action('replaceDevice/:deviceId', ApiReplaceDeviceAction.GatherPotentialDevices, { may: ApiSitePermission.ReplaceDeviceExecuteAll, body: FoundDevices }, call => {
    const named = call.body.flatMap(({ serialNumber, macAddress, bleMacAddress }) => [serialNumber, macAddress, bleMacAddress]).filter(Boolean).map(name => name.toLowerCase());
    const devices = call.site.network.found.filter(({ serialNumber, macAddress, bleMacAddress }) => [serialNumber, macAddress, bleMacAddress].some(name => named.includes(name.toLowerCase())));
    return candidates(call.site, deviceOf(call), devices);
  });

  rest.site.action(
    'replaceDevice/:deviceId',
    ApiReplaceDeviceAction.ReplaceDevice,
    { may: ApiSitePermission.ReplaceDeviceExecuteAll, body: Type.Array(Type.Object({ macAddress: Type.String() }), { minItems: 1, maxItems: 1 }) },
    call => {
      const old = deviceOf(call);
      const device = call.site.network.found.find(({ macAddress }) => macAddress === call.body[0].macAddress.toLowerCase());
      if (!device) throw notFound('Device');
      if (severityOf(old, device) === Severity.Incompatible) throw conflict('The device cannot take the place of the other');
      replace(call.site, old, device);
    },
  );
}

/** The site's devices find another one every few seconds. */
function search({ network }: Site): object {
  const { searchTime, found, isOutdoorSearch } = network;
  const count = searchTime === undefined ? 0 : Math.floor((nowInSeconds() - searchTime) / SECONDS_BETWEEN_FINDS);
  return {
    kind: 'extendNetwork',
    extendNetworkEnabled: searchTime !== undefined,
    isExtendNetworkOutdoorMesh: isOutdoorSearch,
    availableDevices: found.slice(0, count).map(foundRecord),
    availableDeviceStacks: [],
    ignoredDevices: [],
  };
}

const foundRecord = (device: Device) => ({
  id: device.id,
  macAddress: device.macAddress,
  bleMacAddress: device.bleMacAddress,
  serialNumber: device.serialNumber,
  ipAddress: device.ipAddress,
  model: device.model,
  sku: `${device.model}-EU`,
  deviceType: modelOf(device).type,
  linkType: 'wired',
  capabilities: flagsOf(device),
});

function candidates({ network }: Site, old: Device, devices: Device[]): object {
  return {
    extendNetworkEnabled: network.searchTime !== undefined,
    isExtendNetworkOutdoorMesh: network.isOutdoorSearch,
    availableDevices: devices.map(device => ({
      device: foundRecord(device),
      deviceCompatibilities: losses(old, device).map(([deviceCompatibilityType, deviceCompatibilitySeverity]) => ({ deviceCompatibilityType, deviceCompatibilitySeverity })),
      deviceCompatibilitySeverity: severityOf(old, device),
      isOnboarded: false,
    })),
  };
}

/** What the site would lose with the other device. */
function losses(old: Device, device: Device): [Compatibility, Severity][] {
  const [before, after] = [modelOf(old), modelOf(device)];
  if (before.type !== after.type) return [[Compatibility.InvalidDeviceType, Severity.Incompatible]];
  if (old.stack && !flagsOf(device)['switchStacking']) return [[Compatibility.NoStackingSupport, Severity.Incompatible]];
  return [
    ...(before.type === ApiDeviceType.Switch && device.ports.length < old.ports.length ? [[Compatibility.LessWiredPorts, Severity.PartiallyCompatible] as [Compatibility, Severity]] : []),
    ...(before.poe && !after.poe ? [[Compatibility.PoeNotSupported, Severity.PartiallyCompatible] as [Compatibility, Severity]] : []),
  ];
}

function severityOf(old: Device, device: Device): Severity {
  const severities = losses(old, device).map(([, severity]) => severity);
  return [Severity.Incompatible, Severity.PartiallyCompatible].find(severity => severities.includes(severity)) ?? Severity.Compatible;
}
