/** Endpoints for the wired and wireless networks of a site. */
import { randomUUID } from 'node:crypto';
import Type, { type Static } from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import {
  ApiBandwidthLimitMode,
  ApiDnsServerMode,
  ApiIpAddressingMode,
  ApiNetworkAuthentication,
  ApiNetworkType,
  ApiSharedServiceType,
  ApiWiredNetworkAction,
  ApiWiredNetworkType,
  ApiWirelessSecurity,
} from '@common/wire/networks';
import { ApiApplicationCategory, ApiScheduleKind } from '@common/wire/policies';
import { ApiVlanTagging } from '@common/wire/ports';
import { ApiRadioBand, ApiRadioBandMapping } from '@common/wire/radios';
import { capabilitiesOf } from '../model/capabilities';
import { isInDomain } from '../model/domains';
import { allowListOf } from '../model/network/allow-lists';
import { categoriesOf } from '../model/network/applications';
import { addClients, clearObsoleteAlerts, snapshotOf } from '../model/network/changes';
import { type Device, featuresOf, modelOf, nameOf, type Port, portOf, type Trunk } from '../model/network/device';
import { type Snapshot, sum } from '../model/network/snapshot';
import {
  addressOf,
  type Client,
  clientNameOf,
  type Network,
  defaultWirelessSettings,
  type RadiusProfile,
} from '../model/network/network';
import type { WiredNetwork, WiredNetworkSettings, WirelessNetwork } from '../model/network/networks';
import { BLOCKABLE, deselectNetwork } from '../model/network/policies';
import { scheduleState } from '../model/network/schedule';
import { permissionsOf, type Site } from '../model/sites';
import { badRequest, conflict, forbidden, notFound, requireUniqueName } from '../http-error';
import { AllowListBody, allowListRecord, writeAllowList } from './allow-lists';
import { neighbourRecord } from './device-record';
import { effectivePolicyRecord } from './policies';
import { listOf, type Rest, type SiteCall } from './rest';
import { checkScheduleKind, Flag, Ipv4, NasIpSettings, OrNull, RadiusServer, Schedules } from './schemas';
import { withoutSecrets, withStoredSecrets } from './secrets';
import { oneOf } from '../validation';

const Ssid = Type.String({ minLength: 1, maxLength: 32 });

const DhcpScope = Type.Object({
  dns: Type.Optional(
    Type.Object({
      dnsServerAssignationMode: oneOf(ApiDnsServerMode),
      automaticPrimaryDns: Type.Optional(Ipv4),
      automaticSecondaryDns: Type.Optional(Ipv4),
      customPrimaryDns: Type.Optional(Ipv4),
      customSecondaryDns: Type.Optional(Ipv4),
    }),
  ),
  domainName: Type.Optional(OrNull(Type.String())),
  network: Type.Optional(Ipv4),
  netmask: Type.Optional(Ipv4),
  ipReservations: Type.Optional(Type.Array(Type.Object({ macAddress: Type.String(), ipAddress: Ipv4 }))),
});
const Access = {
  isAccessRestricted: Type.Boolean(),
  isInternetAllowed: Type.Boolean(),
  isIntraSubnetTrafficAllowed: Type.Boolean(),
  isSpecificDestinationsAllowed: Type.Boolean(),
  allowedDestinations: Type.Array(Type.String(), { maxItems: 5 }),
};

const WiredBody = Type.Object({
  ...Access,
  wiredNetworkName: Ssid,
  isEnabled: Type.Boolean(),
  type: oneOf(ApiWiredNetworkType),
  vlanId: OrNull(Type.Integer({ minimum: 1, maximum: 4092 })),
  useDhcpScope: Type.Boolean(),
  dhcpScope: OrNull(DhcpScope),
  shouldApplyNetworkSecurityProtections: Type.Boolean(),
  isIgmpSnoopingEnabled: Type.Boolean(),
  isIpRoutingEnabled: Type.Boolean(),
  ipRoutingConfig: Type.Object({
    isStatic: Type.Boolean(),
    staticIpAddress: Type.Optional(Ipv4),
    staticSubnetMask: Type.Optional(Ipv4),
  }),
  isGuestPortalEnabled: Type.Boolean(),
  devicePortMappings: Type.Array(
    Type.Object({
      deviceId: Type.String(),
      portMappings: Type.Array(
        Type.Object({ portNumber: Type.Integer(), mapping: Type.Optional(oneOf(ApiVlanTagging)) }),
      ),
    }),
  ),
});

const Limit = Type.Optional(Type.Number({ minimum: 0 }));

const WirelessBody = Type.Partial(
  Type.Object({
    ...Access,
    ...Schedules,
    networkName: Ssid,
    isEnabled: Type.Boolean(),
    type: oneOf(ApiNetworkType),
    authentication: oneOf(ApiNetworkAuthentication),
    security: oneOf(ApiWirelessSecurity),
    preSharedKey: Type.Optional(Type.String({ maxLength: 63 })),
    isSsidHidden: Type.Boolean(),
    wiredNetworkId: OrNull(Type.String()),
    useVlan: Type.Boolean(),
    vlanId: OrNull(Type.Integer({ minimum: 1, maximum: 4092 })),
    ipAddressingMode: oneOf(ApiIpAddressingMode),
    dhcpScope: Type.Optional(DhcpScope),
    isGuestPortalEnabled: Type.Boolean(),
    isAvailableOn24GHzRadioBand: Type.Boolean(),
    isAvailableOn5GHzRadioBand: Type.Boolean(),
    isAvailableOn6GHzRadioBand: Type.Boolean(),
    isLegacy80211bRatesEnabled: Type.Boolean(),
    isHighEfficiency11axEnabled: Type.Boolean(),
    isHighEfficiency11axOfdmaEnabled: Type.Boolean(),
    isDynamicMulticastOptimizationEnabled: Type.Boolean(),
    isBroadcastOnAllBoundApsOnAllBands: Type.Boolean(),
    accessPoints: Type.Array(
      Type.Object({
        isBoundToNetwork: Type.Boolean(),
        deviceId: Type.String(),
        radioBandMapping: Type.Optional(oneOf(ApiRadioBandMapping)),
      }),
    ),
    radiusProfileId: Type.Optional(Type.String()),
    radiusServerPrimary: Type.Optional(OrNull(RadiusServer)),
    isSecondaryRadiusServerEnabled: Flag,
    radiusServerSecondary: Type.Optional(OrNull(RadiusServer)),
    isRadiusAccountingEnabled: Flag,
    radiusNasIdentifier: Type.Optional(Type.String({ maxLength: 64 })),
    radiusNasIpSettings: Type.Optional(NasIpSettings),
    allowList: Type.Optional(AllowListBody),
    isBandwidthLimitEnabled: Type.Boolean(),
    bandwidthLimitMode: Type.Optional(oneOf(ApiBandwidthLimitMode)),
    perClientBandwidthLimitInMbps: Limit,
    perClientUploadBandwidthLimitInMbps: Limit,
    perNetworkDownstreamBandwidthLimitInMbps: Limit,
    perNetworkUpstreamBandwidthLimitInMbps: Limit,
  }),
);

const SharedServices = Type.Object({
  updateList: Type.Array(
    Type.Object({
      serviceType: oneOf(ApiSharedServiceType),
      macAddress: Type.String(),
      isShared: Type.Optional(Type.Boolean()),
    }),
  ),
});

export function networks(rest: Rest): void {
  const {
    NetworkCreateAll,
    NetworkDeleteAll,
    NetworkUpdateIsEnabled,
    NetworkUpdateNetworkName,
    NetworkUpdatePreSharedKey,
    NetworkUpdateSchedule,
  } = ApiSitePermission;

  rest.site.get('wiredNetworks', ({ site }) => {
    const snapshot = snapshotOf(site);
    const { wired } = site.network;
    const ofType = (type: ApiWiredNetworkType) => {
      const network = wired.find(({ settings }) => settings.type === type);
      return network && { id: network.id, name: network.settings.wiredNetworkName };
    };
    return listOf(
      wired.map(network => wiredRecord(snapshot, network)),
      {
        excludedVlanIds: site.network.takenVlanIds,
        voiceWiredNetwork: ofType(ApiWiredNetworkType.Voice),
        guestWiredNetwork: ofType(ApiWiredNetworkType.Guest),
        radiusProfiles: site.network.radiusProfiles.map(profile => profileRecord(site.network, profile)),
        defaultWiredNetwork: defaultWired(snapshot),
        defaultWirelessNetwork: defaultWireless(snapshot),
      },
    );
  });

  rest.site.post('wiredNetworks', { permission: NetworkCreateAll, body: WiredBody }, ({ site, body }) => {
    if (site.network.wired.length >= capabilitiesOf(site).maxWiredNetworkCount)
      throw conflict('The maximum number of wired networks is reached');
    const network: WiredNetwork = { id: randomUUID(), isManagement: false, settings: body };
    writeWired(site, network, body);
    site.network.wired.push(network);
    return wiredRecord(snapshotOf(site), network);
  });

  rest.site.put('wiredNetworks/:networkId', { body: WiredBody }, call => {
    const network = wiredOf(call);
    requirePermissions(call, wiredRecord(snapshotOf(call.site), network), call.body, {
      wiredNetworkName: NetworkUpdateNetworkName,
      isEnabled: NetworkUpdateIsEnabled,
    });
    writeWired(call.site, network, call.body);
    return wiredRecord(snapshotOf(call.site), network);
  });

  rest.site.delete('wiredNetworks/:networkId', { permission: NetworkDeleteAll }, call => {
    const { network } = call.site;
    const removed = wiredOf(call);
    if (removed.isManagement) throw conflict('The management network is required');
    const domain = call.model.domains.ofSite(call.site);
    if (domain && isInDomain(domain, removed)) throw conflict('The domain of the site uses the network');
    network.wired = network.wired.filter(other => other !== removed);
    for (const { settings } of network.wireless)
      if (settings.wiredNetworkId === removed.id) settings.wiredNetworkId = network.management.id;
    const { devices, stacks } = network;
    const trunks = [...devices, ...stacks].flatMap(owner => owner.trunks);
    for (const link of [...devices.flatMap(({ ports }) => ports), ...trunks])
      setTagging(link, removed.id, ApiVlanTagging.Absent);
    deselectNetwork(network.policies, removed.id);
  });

  rest.site.action(
    'wiredNetworks/:networkId',
    ApiWiredNetworkAction.UpdateSharedService,
    { permission: ApiSitePermission.NetworkExecuteUpdateSharedService, body: SharedServices },
    call => {
      wiredOf(call);
      const { unsharedAddresses } = call.site.network;
      const ofNetwork = unsharedAddresses.get(call.params['networkId']) ?? new Set();
      unsharedAddresses.set(call.params['networkId'], ofNetwork);
      for (const { macAddress, isShared } of call.body.updateList)
        ofNetwork[isShared ? 'delete' : 'add'](macAddress.toLowerCase());
    },
  );

  rest.site.get('networksSummary', ({ site }) => {
    const snapshot = snapshotOf(site);
    return listOf(site.network.wireless.map(network => wirelessRecord(snapshot, network)));
  });

  rest.site.post('networksSummary', { permission: NetworkCreateAll, body: WirelessBody }, ({ site, body }) => {
    if (site.network.wireless.length >= capabilitiesOf(site).maxWirelessNetworkCount)
      throw conflict('The maximum number of wireless networks is reached');
    if (!body.networkName) throw badRequest('The network has no name');
    const network: WirelessNetwork = {
      id: randomUUID(),
      settings: defaultWirelessSettings(site.network.management.id),
    };
    writeWireless(site, network, body);
    site.network.wireless.push(network);
    addClients(site, network);
    return wirelessRecord(snapshotOf(site), network);
  });

  rest.site.put('networksSummary/:networkId', { body: WirelessBody }, call => {
    const network = wirelessOf(call);
    const schedules = {
      schedule: NetworkUpdateSchedule,
      weekSchedule: NetworkUpdateSchedule,
      activeSchedule: NetworkUpdateSchedule,
    };
    const permissionByKey = {
      networkName: NetworkUpdateNetworkName,
      isEnabled: NetworkUpdateIsEnabled,
      preSharedKey: NetworkUpdatePreSharedKey,
      ...schedules,
    };
    requirePermissions(call, wirelessRecord(snapshotOf(call.site), network), call.body, permissionByKey);
    writeWireless(call.site, network, call.body);
    return wirelessRecord(snapshotOf(call.site), network);
  });

  rest.site.delete('networksSummary/:networkId', { permission: NetworkDeleteAll }, call => {
    const removed = wirelessOf(call);
    const { network } = call.site;
    network.wireless = network.wireless.filter(other => other !== removed);
    network.clients = network.clients.filter(({ radio }) => radio?.networkId !== removed.id);
    network.allowLists.delete(removed.id);
    deselectNetwork(network.policies, removed.id);
    clearObsoleteAlerts(call.site);
  });

  rest.site.get('reservedIpSubnets', ({ model, site }) => {
    const { wired, wans, management, gateway, devices } = site.network;
    const netmask = management.settings.dhcpScope?.netmask ?? '255.255.255.0';
    const subnetsOf = (networks: WiredNetwork[]) =>
      networks.flatMap(({ settings: { useDhcpScope, dhcpScope } }) =>
        useDhcpScope && dhcpScope?.network ? [{ network: dhcpScope.network, netmask: dhcpScope.netmask }] : [],
      );
    const isOwn = ({ settings }: WirelessNetwork) =>
      settings.ipAddressingMode === ApiIpAddressingMode.Internal && settings.dhcpScope?.network;
    const ownSubnets = site.network.wireless
      .filter(isOwn)
      .map(({ settings: { dhcpScope } }) => ({ network: dhcpScope!.network, netmask: dhcpScope!.netmask }));
    const domain = model.domains.ofSite(site);
    const sources = (domain ? model.domains.sitesOf(domain) : []).flatMap(({ id, name, network }) =>
      network.wired
        .filter(one => isInDomain(domain!, one))
        .flatMap(one =>
          subnetsOf([one]).map(ipSubnet => ({
            siteId: id,
            siteName: name,
            networkId: one.id,
            networkName: one.settings.wiredNetworkName,
            ipSubnet,
          })),
        ),
    );
    return {
      managementIpSubnets: [
        ...subnetsOf([management]),
        ...devices.map(({ ipAddress }) => ({ network: ipAddress, netmask })),
      ],
      wanIpSubnets: wans.map(addressOf).map(address => ({
        network: address.ipGateway.replace(/\d+$/, '0'),
        netmask: address.netmask,
      })),
      defaultLocalDhcpSubnets: gateway ? [{ network: '192.168.84.0', netmask: '255.255.255.0' }] : [],
      configuredLocalDhcpSubnets: [...subnetsOf(wired), ...ownSubnets],
      domainIpSubnets: sources.filter(({ siteId }) => siteId !== site.id).map(({ ipSubnet }) => ipSubnet),
      domainIpSubnetSources: sources,
    };
  });

  rest.site.get('dhcpLeases/:networkId', call => {
    const network = wiredOf(call);
    const { devices, clients } = snapshotOf(call.site).network;
    // devices and clients keep their leases while they are offline
    return listOf([
      ...(network.isManagement
        ? devices.map(device => ({
            macAddress: device.macAddress,
            ipAddress: device.ipAddress,
            ...deviceIdentity(device),
          }))
        : []),
      ...clients
        .filter(client => client.networkId === network.id && client.blockedTime === undefined)
        .map(client => ({ macAddress: client.macAddress, ipAddress: client.ipAddress, ...clientIdentity(client) })),
    ]);
  });

  rest.site.get('managementNetwork', ({ site }) => {
    const { dhcpScope, vlanId } = site.network.management.settings;
    return { managementSubnet: dhcpScope, managementVlan: vlanId === 1 ? 0 : vlanId };
  });
}

/** Checks each changed setting against the user's permissions, unless the user may change the whole network. */
function requirePermissions(
  { account, site }: SiteCall,
  stored: object,
  body: object,
  permissionByKey: Record<string, ApiSitePermission>,
): void {
  const permissions = permissionsOf(account, site);
  if (permissions.includes(ApiSitePermission.NetworkUpdateAll)) return;
  const storedValues = stored as Record<string, unknown>;
  for (const [key, value] of Object.entries(body))
    if (!permissions.includes(permissionByKey[key]) && !contains(storedValues[key], value))
      throw forbidden(`${account.email} may not change ${key}`);
}

/** Whether the stored record contains everything that was sent. */
function contains(stored: unknown, sent: unknown): boolean {
  if ((sent ?? undefined) === (stored ?? undefined)) return true;
  if (!isObject(sent) || !isObject(stored) || Array.isArray(sent) !== Array.isArray(stored)) return false;
  if (Array.isArray(sent) && sent.length !== stored['length']) return false;
  return Object.entries(sent).every(([key, value]) => contains(stored[key], value));
}

const isObject = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;

function wiredOf({ site, params }: SiteCall): WiredNetwork {
  const network = site.network.wiredNetwork(params['networkId']);
  if (!network) throw notFound('Network');
  return network;
}

function wirelessOf({ site, params }: SiteCall): WirelessNetwork {
  const network = site.network.wirelessNetwork(params['networkId']);
  if (!network) throw notFound('Network');
  return network;
}

/** Throws a conflict if `setting` would be on for more than `maximum` networks. */
function enforceLimit<N extends { settings: object }>(
  networks: N[],
  written: N,
  body: object,
  setting: string,
  maximum: number,
): void {
  const isOn = (settings: object) => !!(settings as Record<string, unknown>)[setting];
  if (isOn(body) && networks.filter(other => other !== written && isOn(other.settings)).length >= maximum)
    throw conflict(`${setting} is on for the maximum number of networks`);
}

/**
 * Throws a conflict if the VLAN is reserved or in use. The network or WAN with the ID `ownId` may keep its own VLAN.
 */
export function requireFreeVlan({ takenVlanIds }: Network, vlanId: number | null | undefined, ownId?: string): void {
  if (!vlanId) return;
  const isReserved = vlanId >= 3333 && vlanId <= 3349;
  if (isReserved || takenVlanIds.some(taken => taken.vlanId === vlanId && taken.id !== ownId))
    throw conflict('The VLAN is reserved or in use');
}

function writeWired(
  site: Site,
  network: WiredNetwork,
  { devicePortMappings, ...settings }: Static<typeof WiredBody>,
): void {
  const { wired, wireless, devices } = site.network;
  const { maxRestrictedWiredNetworkCount, maxDhcpIpReservationCount } = capabilitiesOf(site);
  requireUniqueName(
    settings.wiredNetworkName,
    wired.filter(other => other !== network).map(other => other.settings.wiredNetworkName),
  );
  enforceLimit(wired, network, settings, 'isAccessRestricted', maxRestrictedWiredNetworkCount);
  if ((settings.dhcpScope?.ipReservations?.length ?? 0) > maxDhcpIpReservationCount)
    throw conflict('There are too many IP reservations');
  requireFreeVlan(site.network, settings.vlanId, network.id);
  if (network.isManagement && !settings.isEnabled) throw conflict('The management network is required');
  if (settings.isEnabled !== network.settings.isEnabled)
    for (const one of wireless)
      if (one.settings.wiredNetworkId === network.id) one.settings.isEnabled = settings.isEnabled;
  network.settings = { ...network.settings, ...(settings satisfies WiredNetworkSettings) };
  for (const { deviceId, portMappings } of devicePortMappings) {
    const device = devices.find(({ id }) => id === deviceId);
    for (const { portNumber, mapping = ApiVlanTagging.Absent } of portMappings) {
      const port = device && portOf(device, portNumber);
      if (!port) throw badRequest('Unknown port');
      if (mapping !== ApiVlanTagging.Forbidden) setTagging(port, network.id, mapping);
    }
  }
}

/**
 * Returns the wired network of a VLAN, and creates it if necessary. Only for sites that hide the wired networks: there,
 * the user sets a VLAN for each wireless network instead.
 */
function wiredNetworkOfVlan(network: Network, vlanId: number | null | undefined): WiredNetwork {
  const { management, wired } = network;
  if (!vlanId || vlanId === management.settings.vlanId) return management;
  const existing = wired.find(({ settings }) => settings.vlanId === vlanId);
  if (existing) return existing;
  requireFreeVlan(network, vlanId);
  const created = {
    id: randomUUID(),
    isManagement: false,
    settings: {
      ...management.settings,
      wiredNetworkName: `VLAN ${vlanId}`,
      vlanId,
      useDhcpScope: false,
      dhcpScope: null,
    },
  };
  wired.push(created);
  return created;
}

/** Sets how a port carries a network. Each port has one untagged network and any number of tagged ones. */
function setTagging({ settings }: Port | Trunk, networkId: string, tagging: ApiVlanTagging): void {
  const tagged = settings.customMappingTaggedWiredNetworkIds;
  settings.customMappingTaggedWiredNetworkIds =
    tagging === ApiVlanTagging.Tagged ? [...new Set([...tagged, networkId])] : tagged.filter(id => id !== networkId);
  if (tagging === ApiVlanTagging.Untagged) settings.customMappingUntaggedWiredNetworkId = networkId;
  else if (settings.customMappingUntaggedWiredNetworkId === networkId)
    settings.customMappingUntaggedWiredNetworkId = undefined;
}

function writeWireless(site: Site, wireless: WirelessNetwork, body: Static<typeof WirelessBody>): void {
  const { network } = site;
  const { accessPoints = [], allowList, useVlan, vlanId, ...settings } = withStoredSecrets(body, wireless.settings);
  checkScheduleKind(settings.activeSchedule, wireless.settings.activeSchedule);
  if (site.isWirelessOnly && useVlan !== undefined)
    settings.wiredNetworkId = wiredNetworkOfVlan(network, useVlan ? vlanId : undefined).id;
  requireUniqueName(
    settings.networkName,
    network.wireless.filter(other => other !== wireless).map(other => other.settings.networkName),
  );
  enforceLimit(
    network.wireless,
    wireless,
    settings,
    'isAvailableOn6GHzRadioBand',
    capabilitiesOf(site).maxWirelessNetworkAvailableOn6GHzCount,
  );
  if (settings.wiredNetworkId && !network.wiredNetwork(settings.wiredNetworkId))
    throw badRequest('Unknown wired network');
  wireless.settings = {
    ...wireless.settings,
    ...settings,
    wiredNetworkId: settings.wiredNetworkId ?? wireless.settings.wiredNetworkId ?? network.management.id,
  };
  if (settings.isEnabled) network.wiredNetwork(wireless.settings.wiredNetworkId)!.settings.isEnabled = true;
  if (allowList) writeAllowList(allowListOf(network, wireless.id), allowList);
  for (const { deviceId, isBoundToNetwork } of accessPoints)
    network.device(deviceId)?.settings.unboundNetworkIds[isBoundToNetwork ? 'delete' : 'add'](wireless.id);
}

const deviceIdentity = (device: Device) => ({
  deviceModel: device.model,
  deviceId: device.id,
  deviceName: nameOf(device),
});
const clientIdentity = (client: Client) => ({
  clientType: client.port ? 'wired' : 'wireless',
  clientId: client.id,
  clientName: clientNameOf(client),
});

function scopeRecord(
  network: Network,
  scope: WiredNetworkSettings['dhcpScope'] | undefined,
): object | null | undefined {
  return (
    scope && {
      ...scope,
      ipReservations: scope.ipReservations?.map(({ macAddress, ipAddress }) => {
        const client = network.clients.find(one => one.macAddress === macAddress);
        const device = network.devices.find(one => one.macAddress === macAddress);
        return { macAddress, ipAddress, ...(client && clientIdentity(client)), ...(device && deviceIdentity(device)) };
      }),
    }
  );
}

/** Returns the routing address of a switch: the static address, or the address assigned by DHCP. */
function routingAddress({
  dhcpScope,
  ipRoutingConfig: { isStatic, staticIpAddress, staticSubnetMask },
}: WiredNetwork['settings']): object {
  if (isStatic && staticIpAddress) return { network: staticIpAddress, netmask: staticSubnetMask };
  return { network: dhcpScope!.network!.replace(/\d+$/, '254'), netmask: dhcpScope!.netmask };
}

function wiredRecord(snapshot: Snapshot, wired: WiredNetwork): object {
  const { network, health } = snapshot;
  const { id, isManagement, settings } = wired;
  const clients = network.clients.filter(({ networkId }) => networkId === id);
  const isRouted = !!network.router && (isManagement || settings.isIpRoutingEnabled) && !!settings.dhcpScope?.network;
  return {
    kind: 'wiredNetwork',
    id,
    ...settings,
    dhcpScope: scopeRecord(network, settings.dhcpScope),
    isManagement,
    isDeletable: !isManagement,
    vlanIdCanBeChanged: true,
    ipRoutingState: isRouted ? routingAddress(settings) : undefined,
    isGuestPortalIncompatible: false,
    devicePortMappings: portMappings(network, id),
    health: health.of(wired),
    healthConditions: health.conditionsOf(wired),
    wirelessNetworks: network.wireless
      .filter(one => one.settings.wiredNetworkId === id)
      .map(one => wirelessRecord(snapshot, one)),
    wiredClientsCount: clients.filter(client => client.port && snapshot.isConnected(client)).length,
    applicationCategoryUsage: usageRecord(
      snapshot,
      clients.filter(({ port }) => port),
    ),
    ...servicesOf(snapshot, id),
  };
}

function portMappings(network: Network, networkId?: string): object[] {
  return network.devices
    .filter(device => featuresOf(device)['switching'])
    .map(device => ({
      deviceId: device.id,
      portMappings: device.ports.map(port => ({
        ...neighbourRecord(port),
        mapping: taggingOf(network, port, networkId),
      })),
    }));
}

/** Returns how a port carries a network. A new network has no ID yet. */
function taggingOf(network: Network, port: Port, networkId?: string): ApiVlanTagging {
  // the networks of a link aggregation are selected on its own page
  if (network.wanOn(port) || port.trunkNumber !== undefined) return ApiVlanTagging.Forbidden;
  const { customMappingUntaggedWiredNetworkId, customMappingTaggedWiredNetworkIds } = port.settings;
  if (!networkId) return ApiVlanTagging.Absent;
  if (customMappingUntaggedWiredNetworkId === networkId) return ApiVlanTagging.Untagged;
  return customMappingTaggedWiredNetworkIds.includes(networkId) ? ApiVlanTagging.Tagged : ApiVlanTagging.Absent;
}

function wirelessRecord(snapshot: Snapshot, wireless: WirelessNetwork): object {
  const { network, health, site } = snapshot;
  const { id, settings } = wireless;
  const wired = network.wiredNetwork(settings.wiredNetworkId);
  const allClients = network.clients.filter(({ radio }) => radio?.networkId === id);
  const clients = allClients.filter(snapshot.isConnected);
  const onBand = (band: ApiRadioBand) => clients.filter(({ radio }) => radio?.band === band).length;
  const rate = sum(clients.map(snapshot.rateOf));
  const state = scheduleState(settings, snapshot.time, site.timezone);
  return {
    kind: 'networksSummary',
    id,
    ...withoutSecrets(settings),
    schedule: { ...settings.schedule, ...(settings.activeSchedule === ApiScheduleKind.Simple && { state }) },
    weekSchedule: { ...settings.weekSchedule, ...(settings.activeSchedule === ApiScheduleKind.Week && { state }) },
    dhcpScope: scopeRecord(network, settings.dhcpScope),
    isWireless: true,
    isDeletable: true,
    isCaptivePortalEnabled: settings.isGuestPortalEnabled,
    isAssociatedToGuestWiredNetwork: wired?.settings.type === ApiWiredNetworkType.Guest,
    useVlan: !wired?.isManagement,
    vlanId: wired?.settings.vlanId ?? undefined,
    isRadiusMessageAuthenticatorRequired: false,
    accessPoints: boundAccessPoints(snapshot, id),
    allowList: allowListRecord(snapshot, allowListOf(network, id)),
    blockedApplications: Object.values(ApiApplicationCategory).filter(category => network.isBlockedOn(id, category)),
    networkActivationEffectivePolicy: { effectivePolicy: effectivePolicyRecord(snapshot, id) },
    applicationCategoriesEffectivePolicies: BLOCKABLE.flatMap(
      category => effectivePolicyRecord(snapshot, id, category) ?? [],
    ).map(effectivePolicy => ({ effectivePolicy })),
    health: health.of(wireless),
    healthConditions: health.conditionsOf(wireless),
    wirelessClientsCount: clients.length,
    wireless24GHzClientsCount: onBand(ApiRadioBand.Type24Ghz),
    wireless5GHzClientsCount: onBand(ApiRadioBand.Type5Ghz),
    wireless6GHzClientsCount: onBand(ApiRadioBand.Type6Ghz),
    downstreamThroughputInBitsPerSecond: rate.down,
    upstreamThroughputInBitsPerSecond: rate.up,
    applicationsDataPending: false,
    applicationCategoryUsage: usageRecord(snapshot, allClients),
    ...(wired && servicesOf(snapshot, wired.id)),
  };
}

function boundAccessPoints(snapshot: Snapshot, networkId: string): object[] {
  return snapshot.network.devices
    .filter(device => modelOf(device).wifi)
    .map(device => ({
      isBoundToNetwork: !device.settings.unboundNetworkIds.has(networkId),
      deviceId: device.id,
      deviceName: nameOf(device),
      deviceModel: device.model,
      radioBandMapping:
        (device.settings.useDeviceRadioBandMapping && device.settings.radioBandMapping) ||
        snapshot.network.radioBandMapping,
      enabledRadioBands: snapshot.bandsOf(device),
    }));
}

function usageRecord(snapshot: Snapshot, clients: Client[]): object[] {
  const usage = clients.flatMap(client => categoriesOf(snapshot, client));
  return [...new Set(usage.map(({ category }) => category))].map(applicationCategory => {
    const { down, up } = sum(usage.filter(({ category }) => category === applicationCategory));
    return { applicationCategory, downstreamDataTransferredInBytes: down, upstreamDataTransferredInBytes: up };
  });
}

/** Returns the services that clients share on this network, and those of other networks that are available here. */
function servicesOf({ network, isConnected }: Snapshot, networkId: string): object {
  const services = network.clients.filter(isConnected).flatMap(client =>
    (client.services ?? []).map(serviceType => ({
      serviceType,
      macAddress: client.macAddress,
      ipAddress: client.ipAddress,
      vlanId: network.wiredNetwork(client.networkId)?.settings.vlanId ?? undefined,
      name: clientNameOf(client),
      networkId: client.networkId,
      networkName: network.wiredNetwork(client.networkId)?.settings.wiredNetworkName,
      isShared: !network.unsharedAddresses.get(networkId)?.has(client.macAddress),
    })),
  );
  return {
    isSharedServicesEnabled: network.isSharedServicesEnabled,
    localTarvixServices: services.filter(service => service.networkId === networkId),
    sharedTarvixServices: services.filter(service => service.networkId !== networkId),
  };
}

function profileRecord(network: Network, profile: RadiusProfile): object {
  const users = network.wireless.filter(({ settings }) => settings.radiusProfileId === profile.id);
  return {
    ...withoutSecrets(profile),
    enableSecondaryServer: !!profile.secondaryServer,
    requireRadiusAuthentication: false,
    enableRadiusAccounting: false,
    serverTimeoutSeconds: profile.primaryServer.timeout,
    serverRetryCount: profile.primaryServer.retryCount,
    radiusNasIpSettings: { useNasIpAddress: false, nasIpAddress: null },
    radiusNasIdentifierSettings: { useNasIdentifier: false, nasIdentifier: '' },
    usedByNetworks: users.map(({ id, settings }) => ({
      id,
      name: settings.networkName,
      type: settings.type,
      authentication: settings.authentication,
      security: settings.security,
      isEnabled: settings.isEnabled,
    })),
    usedByPortCount: network.devices
      .flatMap(({ ports }) => ports)
      .filter(({ settings }) => settings.accessControlEnabled).length,
  };
}

/** Returns the defaults of a new wired network. */
function defaultWired({ network }: Snapshot): object {
  const takenVlanIds = network.takenVlanIds.map(({ vlanId }) => vlanId);
  return {
    ...network.management.settings,
    wiredNetworkName: '',
    isEnabled: true,
    type: ApiWiredNetworkType.Employee,
    vlanId:
      Array.from({ length: 100 }, (_, index) => 10 + index).find(vlanId => !takenVlanIds.includes(vlanId)) ?? null,
    useDhcpScope: false,
    dhcpScope: EMPTY_SCOPE,
    isManagement: false,
    isDeletable: true,
    vlanIdCanBeChanged: true,
    devicePortMappings: portMappings(network),
    wirelessNetworks: [],
  };
}

function defaultWireless(snapshot: Snapshot): object {
  return {
    ...defaultWirelessSettings(snapshot.network.management.id),
    preSharedKey: '',
    isWireless: true,
    isCaptivePortalEnabled: false,
    dhcpScope: EMPTY_SCOPE,
    accessPoints: boundAccessPoints(snapshot, ''),
  };
}

const EMPTY_SCOPE = {
  dns: { dnsServerAssignationMode: ApiDnsServerMode.Automatic },
  domainName: null,
  ipReservations: [],
};
