/** Endpoints for finding new devices, to add them to a site or to replace one of its devices. */
import Type, { type Static } from 'typebox';
import { ApiCompatibilitySeverity as Severity, ApiSitePermission } from '@common/wire/access';
import {
  ApiDeviceAdditionWarning,
  ApiDeviceIgnoredReason,
  ApiDeviceType,
  ApiReplaceCompatibility as Compatibility,
  ApiReplaceDeviceAction,
} from '@common/wire/devices';
import { ApiExtendNetworkAction, ApiIpAssignmentScheme } from '@common/wire/networks';
import { nowInSeconds } from '../model/alerts';
import { updateCapabilities } from '../model/capabilities';
import type { Model } from '../model/model';
import { addDevice, addStack, replaceDevice } from '../model/network/changes';
import { type Device, featuresOf, modelOf, nameOf, type Stack } from '../model/network/device';
import type { Site } from '../model/sites';
import { conflict, notFound } from '../http-error';
import { MAX_DEVICES } from './access';
import { deviceOf } from './inventory';
import type { Rest, SiteCall } from './rest';

const SECONDS_BETWEEN_FINDS = 4;

const Found = Type.Object({
  serialNumber: Type.String(),
  macAddress: Type.String(),
  bleMacAddress: Type.String(),
  bleRssi: Type.Number(),
});
export const FoundDevices = Type.Array(Found);
export type FoundDevice = Static<typeof Found>;

/** Whether the phone has found this device: by scanning its label, over Bluetooth, or by a typed serial number. */
export const matches = (device: Device, found: FoundDevice) =>
  ([found.serialNumber, found.macAddress, found.bleMacAddress] as string[]).some(
    name =>
      name &&
      [device.serialNumber, device.macAddress, device.bleMacAddress].some(
        own => own.toLowerCase() === name.toLowerCase(),
      ),
  );

export function foundDevices(rest: Rest): void {
  rest.site.get('extendNetwork', ({ model, site }) => searchRecord(model, site));

  rest.site.put(
    'extendNetwork',
    {
      permission: ApiSitePermission.ExtendNetworkUpdateAll,
      body: Type.Object({ extendNetworkEnabled: Type.Boolean(), isExtendNetworkOutdoorMesh: Type.Boolean() }),
    },
    ({ model, site, body }) => {
      site.network.searchTime = body.extendNetworkEnabled ? (site.network.searchTime ?? nowInSeconds()) : undefined;
      site.network.isOutdoorSearch = body.isExtendNetworkOutdoorMesh;
      return searchRecord(model, site);
    },
  );

  rest.site.action(
    'extendNetwork',
    ApiExtendNetworkAction.Map,
    { permission: ApiSitePermission.ExtendNetworkExecuteAll, body: Type.Object({ detectedDeviceList: FoundDevices }) },
    ({ model, site, body }) => {
      const { devices, stacks, ignored } = addableDevices(model, site, device =>
        body.detectedDeviceList.some(found => matches(device, found)),
      );
      return detectionRecord(
        site.id,
        devices.map(device => potentialDeviceRecord(device, site)),
        stacks,
        ignored.map(([device, ignoredReason]) => ({ ...potentialDeviceRecord(device), ignoredReason })),
      );
    },
  );

  rest.site.action(
    'extendNetwork',
    ApiExtendNetworkAction.JoinNetwork,
    {
      permission: ApiSitePermission.ExtendNetworkExecuteAll,
      body: Type.Object({
        macAddresses: Type.Array(Type.String()),
        availableDeviceStackIds: Type.Array(Type.String()),
        gatewayId: Type.Optional(Type.String()),
      }),
    },
    ({ model, site, body }) => {
      const { network } = site;
      const { devices, stacks } = addableDevices(model, site);
      const chosen = body.macAddresses.map(id =>
        devices.find(device => device.id === id || device.macAddress === id.toLowerCase()),
      );
      const chosenStacks = body.availableDeviceStackIds.map(id => stacks.find(stack => stack.id === id));
      if (chosen.includes(undefined) || chosenStacks.includes(undefined)) throw notFound('Device');
      const members = chosenStacks.flatMap(stack => stack!.members);
      if (network.devices.length + chosen.length + members.length > MAX_DEVICES)
        throw conflict('The site would have too many devices');
      for (const device of chosen) addDevice(site, device!);
      for (const stack of chosenStacks) addStack(site, stack!);
      model.nearby.remove([...(chosen as Device[]), ...members]);
      updateCapabilities(site);
    },
  );

  rest.site.get('replaceDevice/:deviceId', call => {
    const old = deviceOf(call);
    return candidates(
      call.site,
      old,
      newDevicesOn(call.model, call.site).filter(device => severityOf(old, device) !== Severity.Incompatible),
    );
  });

  rest.site.action(
    'replaceDevice/:deviceId',
    ApiReplaceDeviceAction.GatherPotentialDevices,
    { permission: ApiSitePermission.ReplaceDeviceExecuteAll, body: FoundDevices },
    call => {
      const devices = replacements(call).filter(device => call.body.some(found => matches(device, found)));
      return candidates(call.site, deviceOf(call), devices);
    },
  );

  rest.site.action(
    'replaceDevice/:deviceId',
    ApiReplaceDeviceAction.ReplaceDevice,
    {
      permission: ApiSitePermission.ReplaceDeviceExecuteAll,
      body: Type.Array(Type.Object({ macAddress: Type.String() }), { minItems: 1, maxItems: 1 }),
    },
    call => {
      const old = deviceOf(call);
      const device = replacements(call).find(({ macAddress }) => macAddress === call.body[0].macAddress.toLowerCase());
      if (!device) throw notFound('Device');
      if (severityOf(old, device) === Severity.Incompatible)
        throw conflict('The device is not a compatible replacement');
      replaceDevice(call.site, old, device);
      call.model.nearby.remove([device]);
    },
  );
}

/**
 * Returns the devices and stacks that can be added to the site. `ignored` lists the other devices, with the reasons.
 */
function addableDevices({ nearby }: Model, { network }: Site, isIncluded: (device: Device) => boolean = () => true) {
  const found = [...network.foundDevices, ...nearby.devices].filter(isIncluded);
  const stacks = nearby.stacks.filter(({ members }) => members.some(member => found.includes(member)));
  const isSecondGateway = (device: Device) =>
    network.hasAdvancedGateway && modelOf(device).type === ApiDeviceType.Gateway;
  const reasonOf = (device: Device) =>
    nearby.ignoredReasons.get(device) ??
    (isSecondGateway(device) ? ApiDeviceIgnoredReason.DeviceMultipleAdvancedGateways : undefined);
  const single = found.filter(({ stack }) => !stack);
  return {
    devices: single.filter(device => !reasonOf(device)),
    stacks,
    ignored: single.flatMap(device => (reasonOf(device) ? [[device, reasonOf(device)!] as const] : [])),
  };
}

/**
 * Returns the new devices on the site's network. A site that a user has created is near the phone, so its network also
 * contains the devices there.
 */
const newDevicesOn = ({ nearby }: Model, { createdTime, network }: Site) =>
  createdTime === undefined ? network.foundDevices : [...network.foundDevices, ...nearby.devicesOnNetwork];

/** Returns the devices that a search has found so far. It finds another one every few seconds. */
export const foundSince = (searchTime: number | undefined, devices: Device[]) =>
  searchTime === undefined ? [] : devices.slice(0, Math.floor((nowInSeconds() - searchTime) / SECONDS_BETWEEN_FINDS));

function searchRecord(model: Model, site: Site): object {
  const { searchTime, isOutdoorSearch } = site.network;
  return {
    kind: 'extendNetwork',
    extendNetworkEnabled: searchTime !== undefined,
    isExtendNetworkOutdoorMesh: isOutdoorSearch,
    availableDevices: foundSince(searchTime, newDevicesOn(model, site)).map(foundRecord),
    availableDeviceStacks: [],
    ignoredDevices: [],
  };
}

/**
 * Returns the record of a found device for `detectionRecord`. There, the model is called `deviceModel`, and a gateway
 * has warnings about what it would change on the site.
 */
export function potentialDeviceRecord(device: Device, site?: Site) {
  const { model: deviceModel, ...record } = foundRecord(device);
  return {
    ...record,
    deviceModel,
    ...(site && modelOf(device).type === ApiDeviceType.Gateway && { additionWarnings: warningsOf(site) }),
  };
}

function warningsOf({ network }: Site) {
  const router = network.gateway;
  return [
    ...network.devices
      .filter(({ settings }) => settings.managementIpAddress?.ipAssignmentScheme === ApiIpAssignmentScheme.Static)
      .map(device => ({ warningEnum: ApiDeviceAdditionWarning.DeviceStaticIp, entityName: nameOf(device) })),
    ...(router ? [{ warningEnum: ApiDeviceAdditionWarning.DeviceWifiRouter, entityName: nameOf(router) }] : []),
    ...(network.wired.some(({ settings }) => settings.isAccessRestricted)
      ? [{ warningEnum: ApiDeviceAdditionWarning.NetworkAccessRestrictions }]
      : []),
    { warningEnum: ApiDeviceAdditionWarning.SiteGatewayMode },
  ];
}

/** Returns the devices that can form or join a site (a "potential site" in the API), and the ignored devices. */
export const detectionRecord = (id: string, devices: object[], stacks: Stack[], ignoredDevices: object[]) => ({
  kind: 'potentialSiteDetection',
  potentialSites:
    devices.length || stacks.length
      ? [{ id, devices, deviceStacks: stacks.map(stackRecord), deviceNumberLimit: MAX_DEVICES }]
      : [],
  ignoredDevices,
});

const stackRecord = (stack: Stack) => ({
  availableDeviceStackId: stack.id,
  devices: stack.members.map(member => ({ ...foundRecord(member), deviceStackRole: member.stackRole })),
});

export const foundRecord = (device: Device) => ({
  id: device.id,
  macAddress: device.macAddress,
  bleMacAddress: device.bleMacAddress,
  serialNumber: device.serialNumber,
  ipAddress: device.ipAddress,
  model: device.model,
  sku: `${device.model}-EU`,
  deviceType: modelOf(device).type,
  linkType: 'wired',
  capabilities: featuresOf(device),
});

/** Returns the found devices, except for members of stacks: these can't replace another device. */
const replacements = ({ model, site }: SiteCall) =>
  [...site.network.foundDevices, ...model.nearby.devices].filter(({ stack }) => !stack);

function candidates({ network }: Site, old: Device, devices: Device[]): object {
  return {
    extendNetworkEnabled: network.searchTime !== undefined,
    isExtendNetworkOutdoorMesh: network.isOutdoorSearch,
    availableDevices: devices.map(device => ({
      device: foundRecord(device),
      deviceCompatibilities: incompatibilities(old, device).map(
        ([deviceCompatibilityType, deviceCompatibilitySeverity]) => ({
          deviceCompatibilityType,
          deviceCompatibilitySeverity,
        }),
      ),
      deviceCompatibilitySeverity: severityOf(old, device),
      isOnboarded: false,
    })),
  };
}

/** Returns the reasons why the new device can't replace the old one, or can replace it only with limitations. */
function incompatibilities(old: Device, device: Device): [Compatibility, Severity][] {
  const [before, after] = [modelOf(old), modelOf(device)];
  if (before.type !== after.type) return [[Compatibility.InvalidDeviceType, Severity.Incompatible]];
  if (old.stack && !featuresOf(device)['switchStacking'])
    return [[Compatibility.NoStackingSupport, Severity.Incompatible]];
  return [
    ...(before.type === ApiDeviceType.Switch && device.ports.length < old.ports.length
      ? [[Compatibility.LessWiredPorts, Severity.PartiallyCompatible] as [Compatibility, Severity]]
      : []),
    ...(before.poe && !after.poe
      ? [[Compatibility.PoeNotSupported, Severity.PartiallyCompatible] as [Compatibility, Severity]]
      : []),
  ];
}

function severityOf(old: Device, device: Device): Severity {
  const severities = incompatibilities(old, device).map(([, severity]) => severity);
  return (
    [Severity.Incompatible, Severity.PartiallyCompatible].find(severity => severities.includes(severity)) ??
    Severity.Compatible
  );
}
