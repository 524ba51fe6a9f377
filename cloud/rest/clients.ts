/** Endpoints for the clients of a site. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import {
  ApiClientAuthenticationType,
  ApiClientType,
  ApiWatchlistAction,
  ApiWiredClientType,
} from '@common/wire/clients';
import { ApiAlertSeverity, ApiAlertType, ApiHealthSeverity } from '@common/wire/health';
import { ApiNetworkAuthentication } from '@common/wire/networks';
import { ApiDuplex } from '@common/wire/ports';
import { ApiRadioBand } from '@common/wire/radios';
import { alertRecord, nowInSeconds } from '../model/alerts';
import { applicationsIn, categoriesOf } from '../model/network/applications';
import { clearAlerts, snapshotOf, raiseAlert } from '../model/network/changes';
import { modelOf, nameOf } from '../model/network/device';
import { deviceOf, type Snapshot } from '../model/network/snapshot';
import { type Client, clientNameOf } from '../model/network/network';
import { capabilitiesOf } from '../model/capabilities';
import { BLOCKABLE } from '../model/network/policies';
import { conflict, notFound } from '../http-error';
import { signalQuality } from './device-record';
import { listOf, type Rest, type SiteCall } from './rest';

const ClientName = Type.Object({ kind: Type.Literal('clientDetails'), name: Type.String({ maxLength: 32 }) });
/**
 * Accepts lower-case digits with colons only. The address is later compared with those of the
 * clients as an exact string, so another spelling of the same address would match none of them.
 */
const BlockedClient = Type.Object({
  kind: Type.Literal('clientBlacklist'),
  macAddress: Type.String({ pattern: '^([0-9a-f]{2}:){5}[0-9a-f]{2}$' }),
});
const SameId = Type.Object({ id: Type.String() });

export function clients(rest: Rest): void {
  // A blocked client stays in the summary while the block is still taking effect and then drops
  // out. After that it can be found through the list of blocked addresses.
  rest.site.get('clientSummary', ({ site }) => {
    const snapshot = snapshotOf(site);
    return listOf(
      site.network.clients
        .filter(client => client.blockedTime === undefined || snapshot.isBeingBlocked(client))
        .map(client => clientRecord(snapshot, client)),
    );
  });

  rest.site.get('clientDetails/:clientId', call => details(snapshotOf(call.site), clientOf(call)));

  rest.site.put(
    'clientDetails/:clientId',
    { permission: ApiSitePermission.ClientUpdateClientName, body: ClientName },
    call => {
      // The name is set before the snapshot is requested, so the answer already shows it.
      clientOf(call).name = call.body.name;
      return details(snapshotOf(call.site), clientOf(call));
    },
  );

  rest.site.action(
    'clientDetails/:clientId',
    ApiWatchlistAction.AddToWatchlist,
    { permission: ApiSitePermission.ClientExecuteAddToWatchlist, body: SameId },
    call => {
      const { site } = call;
      const client = clientOf(call);
      // The limit is checked before anything changes, so a refused request raises no alert.
      if (
        site.network.clients.filter(({ isWatched }) => isWatched).length >=
        capabilitiesOf(site).maxWatchlistClientNumber
      )
        throw conflict('The watch list is full');
      // raise the alert at once if the client is already offline
      if (!client.isWatched && !snapshotOf(site).isConnected(client))
        raiseAlert(site, {
          type: ApiAlertType.WatchlistEntityDown,
          severity: ApiAlertSeverity.Major,
          about: { client },
        });
      // Set only after the check above, which uses the old value to tell whether the client is new
      // to the watch list. Setting it earlier would suppress the alert for a client that is
      // already offline.
      client.isWatched = true;
      return details(snapshotOf(site), client);
    },
  );

  rest.site.action(
    'clientDetails/:clientId',
    ApiWatchlistAction.RemoveFromWatchlist,
    { permission: ApiSitePermission.ClientExecuteRemoveFromWatchlist, body: SameId },
    call => {
      const client = clientOf(call);
      client.isWatched = false;
      // An alert about a client that is no longer watched has lost its reason. The client is
      // compared by identity, so alerts of the same type about other clients remain.
      clearAlerts(
        call.site,
        ({ type, about }) => type === ApiAlertType.WatchlistEntityDown && about?.client === client,
      );
      return details(snapshotOf(call.site), client);
    },
  );

  // Built from the blocked addresses and not from the clients, so an address that belongs to no
  // known client is listed too. Its name is null, as it is for a client whose name is empty.
  rest.site.get('clientBlacklist', ({ site }) =>
    listOf(
      [...site.network.blockedMacAddresses].map(macAddress => ({
        id: idOf(macAddress),
        macAddress,
        name: site.network.clients.find(client => client.macAddress === macAddress)?.name || null,
      })),
    ),
  );

  rest.site.post(
    'clientBlacklist',
    { permission: ApiSitePermission.BlockedClientCreateAll, body: BlockedClient },
    ({ site: { network }, body: { macAddress } }) => {
      // The address is remembered even if no client has it at the moment.
      network.blockedMacAddresses.add(macAddress);
      // Keeps the first time if the client is already blocked, so a repeated request doesn't start
      // the block anew.
      for (const client of network.clients) if (client.macAddress === macAddress) client.blockedTime ??= nowInSeconds();
    },
  );

  rest.site.delete(
    'clientBlacklist/:id',
    { permission: ApiSitePermission.BlockedClientDeleteAll },
    ({ site: { network }, params }) => {
      // The id in the path lacks the colons, so the address is found by converting the stored ones
      // and comparing.
      const macAddress = [...network.blockedMacAddresses].find(one => idOf(one) === params['id']);
      if (!macAddress) throw notFound('Blocked client');
      network.blockedMacAddresses.delete(macAddress);
      // Without a blocked time the client passes the filter of clientSummary again and is no
      // longer reported as blacklisted.
      for (const client of network.clients) if (client.macAddress === macAddress) client.blockedTime = undefined;
    },
  );
}

/**
 * Makes an id that fits into a path by dropping the colons: a1:b2 becomes a1b2.
 */
const idOf = (macAddress: string) => macAddress.replaceAll(':', '');

function clientOf({ site, params }: SiteCall): Client {
  const client = site.network.client(params['clientId']);
  if (!client) throw notFound('Client');
  return client;
}

/**
 * Collects the fields that the summary and the details have in common. A disconnected client has
 * no health rating unless a condition applies to it, so being offline alone doesn't count as poor
 * health.
 */
function base(snapshot: Snapshot, client: Client): object {
  const { health, alerts } = snapshot;
  const isConnected = snapshot.isConnected(client);
  return {
    id: client.id,
    name: clientNameOf(client),
    clientType: client.port ? ApiClientType.Wired : ApiClientType.Wireless,
    hostName: client.hostName,
    macAddress: client.macAddress,
    ipAddress: client.ipAddress,
    status: isConnected ? 'up' : 'down',
    health: isConnected || health.conditionsOf(client).length ? health.of(client) : ApiHealthSeverity.None,
    healthConditions: health.conditionsOf(client),
    detectedOs: client.system,
    isBlacklisted: client.blockedTime !== undefined,
    isBlockable: true,
    isWatchlisted: client.isWatched,
    activeAlerts: alerts.filter(({ about }) => about?.client === client).map(alertRecord),
    stateDurationInSeconds: snapshot.stateSecondsOf(client),
  };
}

function traffic(snapshot: Snapshot, client: Client): object {
  const [rate, volume] = [snapshot.rateOf(client), snapshot.volumeOf(client)];
  return {
    downstreamThroughputInBitsPerSecond: rate.down,
    upstreamThroughputInBitsPerSecond: rate.up,
    downstreamDataTransferredInBytes: volume.down,
    upstreamDataTransferredInBytes: volume.up,
    topApplicationCategory: client.categories[0],
    deviceId: deviceOf(client).id,
    deviceName: nameOf(deviceOf(client)),
  };
}

/** Returns the wireless network of a client, and the wired network behind it. */
function wirelessConnection(snapshot: Snapshot, { radio, networkId }: Client): object | undefined {
  // Wired clients have no radio. Callers spread the result, and spreading undefined adds no
  // fields.
  if (!radio) return undefined;
  const { network } = snapshot;
  const wired = network.wiredNetwork(networkId);
  return {
    wirelessNetworkId: radio.networkId,
    wirelessNetworkName: network.wirelessNetwork(radio.networkId)?.settings.networkName,
    isDefaultWiredNetwork: !!wired?.isManagement,
    wiredNetworkId: networkId,
    wiredNetworkName: wired?.settings.wiredNetworkName,
    wirelessRadioId: `${radio.device.id}-${radio.band}`,
    wirelessBand: radio.band,
  };
}

function wiredConnection(
  snapshot: Snapshot,
  { port, watts, hostName, networkId, ipAddress, secondNetwork }: Client,
): object | undefined {
  const { network } = snapshot;
  // A client can be on a second wired network, which follows the first. Entries whose network no
  // longer exists are filtered out before the mapping, and the non-null assertion on the network
  // name relies on that.
  const accessedWiredNetworks = [{ networkId, ipAddress }, ...(secondNetwork ? [secondNetwork] : [])]
    .filter(accessed => network.wiredNetwork(accessed.networkId))
    .map(accessed => ({
      ...accessed,
      hostName,
      networkName: network.wiredNetwork(accessed.networkId)!.settings.wiredNetworkName,
      canReserveIpAddress: !!network.gateway,
    }));
  // Yields undefined for a wireless client, which callers use to leave out the port. A port counts
  // as powering the client only if the client draws power and the port supplies some.
  return (
    port && {
      portNumber: port.number,
      trunkNumber: port.trunkNumber,
      portSpeed: snapshot.speedOf(port),
      duplex: ApiDuplex.Full,
      isPoweredByPort: !!watts && !!snapshot.powerOf(port),
      isPowerCycling: snapshot.isPowerCycling(port),
      accessedWiredNetworks,
    }
  );
}

const signal = (snapshot: Snapshot, client: Client) =>
  client.radio && { snrInDb: snapshot.snrOf(client), signalQuality: signalQuality(client.radio.snrInDb) };

/**
 * Wired and wireless clients share one flat record. The parts that don't apply are undefined and
 * vanish in the spread, so a wired client gains connectedToPorts and a wireless one the signal and
 * network fields.
 */
export function clientRecord(snapshot: Snapshot, client: Client): object {
  const port = wiredConnection(snapshot, client);
  return {
    ...base(snapshot, client),
    ...traffic(snapshot, client),
    connectionDurationInSeconds: snapshot.stateSecondsOf(client),
    applicationsDataPending: false,
    ...signal(snapshot, client),
    ...wirelessConnection(snapshot, client),
    ...(port && { connectedToPorts: [port] }),
  };
}

/**
 * The downstream link speed that details reports for each band at a signal-to-noise ratio of 40 dB
 * or more.
 */
const LINK_MEGABITS: Record<ApiRadioBand, number> = {
  [ApiRadioBand.Type24Ghz]: 287,
  [ApiRadioBand.Type5Ghz]: 1201,
  [ApiRadioBand.Type6Ghz]: 2402,
};

function details(snapshot: Snapshot, client: Client): object {
  const { network, health } = snapshot;
  const { port, radio } = client;
  // Values that belong to the connection rather than to the client. They go inside the port entry
  // for a wired client and at the top level for a wireless one.
  const connection = {
    ...traffic(snapshot, client),
    health: health.of(client),
    applicationCategoryUsage: categoriesOf(snapshot, client).map(({ category, down, up }) => ({
      applicationCategory: category,
      downstreamDataTransferredInBytes: down,
      upstreamDataTransferredInBytes: up,
      isBlockable: BLOCKABLE.includes(category),
      topApplications: applicationsIn(category, down + up),
    })),
  };
  const common = {
    ...base(snapshot, client),
    defaultName: client.hostName,
    isVoiceDevice: !!client.isPhone,
    wiredClientType: ApiWiredClientType.Edge,
  };
  if (port) {
    // A port without a name of its own is shown by number, such as Port 3.
    const name = port.settings.name || `Port ${port.number}`;
    const duration = snapshot.stateSecondsOf(client);
    return {
      ...common,
      connectedToPorts: [
        {
          ...connection,
          ...wiredConnection(snapshot, client),
          portName: name,
          portMaxSpeed: port.speed,
          connectionDurationInSeconds: duration,
        },
      ],
    };
  }
  // Wired clients have returned by now, so the assertions on radio assume that a client without a
  // port has one. The network may be missing, which leaves the security undefined and the
  // authentication type None.
  const settings = network.wirelessNetwork(radio!.networkId)?.settings;
  // Scales the speed with the signal and caps it at the full value. At 25 dB on 5 GHz it is 1201 ×
  // 25 / 40, rounded to 751, and the upstream speed below becomes 751 × 0.8, rounded to 601.
  const megabits = Math.round(LINK_MEGABITS[radio!.band] * Math.min(1, radio!.snrInDb / 40));
  // The guest portal is tested first, so a network that has both a portal and a pre-shared key is
  // reported as using the captive portal.
  return {
    ...common,
    ...connection,
    ...signal(snapshot, client),
    ...wirelessConnection(snapshot, client),
    wirelessProtocol: modelOf(radio!.device).wifi?.protocol,
    wirelessSecurity: settings?.security,
    authenticationType: settings?.isGuestPortalEnabled
      ? ApiClientAuthenticationType.CaptivePortal
      : settings?.authentication === ApiNetworkAuthentication.Type8021X
        ? ApiClientAuthenticationType.Type8021X
        : settings?.authentication === ApiNetworkAuthentication.Psk
          ? ApiClientAuthenticationType.Psk
          : ApiClientAuthenticationType.None,
    downstreamSpeedInMegabitsPerSecond: megabits,
    upstreamSpeedInMegabitsPerSecond: Math.round(megabits * 0.8),
    isBridged: true,
    canReserveIpAddress: !!network.gateway,
  };
}
