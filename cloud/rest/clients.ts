/** The clients of a site. */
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
import { clear, momentOf, raise } from '../model/network/changes';
import { modelOf, nameOf } from '../model/network/device';
import { deviceOf, type Moment } from '../model/network/moment';
import { type Client, clientNameOf } from '../model/network/network';
import { capabilitiesOf } from '../model/capabilities';
import { BLOCKABLE } from '../model/network/policies';
import { conflict, notFound } from '../refusal';
import { signalQuality } from './device-record';
import { listOf, type Rest, type SiteCall } from './rest';

const ClientName = Type.Object({ kind: Type.Literal('clientDetails'), name: Type.String({ maxLength: 32 }) });
const BlockedClient = Type.Object({
  kind: Type.Literal('clientBlacklist'),
  macAddress: Type.String({ pattern: '^([0-9a-f]{2}:){5}[0-9a-f]{2}$' }),
});
const SameId = Type.Object({ id: Type.String() });

export function clients(rest: Rest): void {
  rest.site.get('clientSummary', ({ site }) => {
    const moment = momentOf(site);
    return listOf(
      site.network.clients
        .filter(client => client.blockedTime === undefined || moment.isBeingBlocked(client))
        .map(client => clientRecord(moment, client)),
    );
  });

  rest.site.get('clientDetails/:clientId', call => details(momentOf(call.site), clientOf(call)));

  rest.site.put(
    'clientDetails/:clientId',
    { may: ApiSitePermission.ClientUpdateClientName, body: ClientName },
    call => {
      clientOf(call).name = call.body.name;
      return details(momentOf(call.site), clientOf(call));
    },
  );

  rest.site.action(
    'clientDetails/:clientId',
    ApiWatchlistAction.AddToWatchlist,
    { may: ApiSitePermission.ClientExecuteAddToWatchlist, body: SameId },
    call => {
      const { site } = call;
      const client = clientOf(call);
      if (
        site.network.clients.filter(({ isWatched }) => isWatched).length >=
        capabilitiesOf(site).maxWatchlistClientNumber
      )
        throw conflict('The watch list is full');
      // an alert is due at once if the client is already offline
      if (!client.isWatched && !momentOf(site).isConnected(client))
        raise(site, { type: ApiAlertType.WatchlistEntityDown, severity: ApiAlertSeverity.Major, about: { client } });
      client.isWatched = true;
      return details(momentOf(site), client);
    },
  );

  rest.site.action(
    'clientDetails/:clientId',
    ApiWatchlistAction.RemoveFromWatchlist,
    { may: ApiSitePermission.ClientExecuteRemoveFromWatchlist, body: SameId },
    call => {
      const client = clientOf(call);
      client.isWatched = false;
      clear(call.site, ({ type, about }) => type === ApiAlertType.WatchlistEntityDown && about?.client === client);
      return details(momentOf(call.site), client);
    },
  );

  rest.site.get('clientBlacklist', ({ site }) =>
    listOf(
      [...site.network.blocked].map(macAddress => ({
        id: idOf(macAddress),
        macAddress,
        name: site.network.clients.find(client => client.macAddress === macAddress)?.name || null,
      })),
    ),
  );

  rest.site.post(
    'clientBlacklist',
    { may: ApiSitePermission.BlockedClientCreateAll, body: BlockedClient },
    ({ site: { network }, body: { macAddress } }) => {
      network.blocked.add(macAddress);
      for (const client of network.clients) if (client.macAddress === macAddress) client.blockedTime ??= nowInSeconds();
    },
  );

  rest.site.delete(
    'clientBlacklist/:id',
    { may: ApiSitePermission.BlockedClientDeleteAll },
    ({ site: { network }, params }) => {
      const macAddress = [...network.blocked].find(one => idOf(one) === params['id']);
      if (!macAddress) throw notFound('Blocked client');
      network.blocked.delete(macAddress);
      for (const client of network.clients) if (client.macAddress === macAddress) client.blockedTime = undefined;
    },
  );
}

const idOf = (macAddress: string) => macAddress.replaceAll(':', '');

function clientOf({ site, params }: SiteCall): Client {
  const client = site.network.client(params['clientId']);
  if (!client) throw notFound('Client');
  return client;
}

function base(moment: Moment, client: Client): object {
  const { health, alerts } = moment;
  const isConnected = moment.isConnected(client);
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
    stateDurationInSeconds: moment.stayOf(client),
  };
}

function traffic(moment: Moment, client: Client): object {
  const [rate, volume] = [moment.rateOf(client), moment.volumeOf(client)];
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
function air(moment: Moment, { radio, networkId }: Client): object | undefined {
  if (!radio) return undefined;
  const { network } = moment;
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

function cable(moment: Moment, { port, watts, hostName, networkId, ipAddress, further }: Client): object | undefined {
  const reached = [{ networkId, ipAddress }, ...(further ? [further] : [])].flatMap(one => {
    const wired = moment.network.wiredNetwork(one.networkId);
    return wired
      ? [
          {
            ...one,
            hostName,
            networkName: wired.settings.wiredNetworkName,
            canReserveIpAddress: !!moment.network.gateway,
          },
        ]
      : [];
  });
  return (
    port && {
      portNumber: port.number,
      trunkNumber: port.trunkNumber,
      portSpeed: moment.speedOf(port),
      duplex: ApiDuplex.Full,
      isPoweredByPort: !!watts && !!moment.powerOf(port),
      isPowerCycling: moment.isPowerCycling(port),
      accessedWiredNetworks: reached,
    }
  );
}

const signal = (moment: Moment, client: Client) =>
  client.radio && { snrInDb: moment.snrOf(client), signalQuality: signalQuality(client.radio.snrInDb) };

export function clientRecord(moment: Moment, client: Client): object {
  const port = cable(moment, client);
  return {
    ...base(moment, client),
    ...traffic(moment, client),
    connectionDurationInSeconds: moment.stayOf(client),
    applicationsDataPending: false,
    ...signal(moment, client),
    ...air(moment, client),
    ...(port && { connectedToPorts: [port] }),
  };
}

const LINK_MEGABITS: Record<ApiRadioBand, number> = {
  [ApiRadioBand.Type24Ghz]: 287,
  [ApiRadioBand.Type5Ghz]: 1201,
  [ApiRadioBand.Type6Ghz]: 2402,
};

function details(moment: Moment, client: Client): object {
  const { network, health } = moment;
  const { port, radio } = client;
  const connection = {
    ...traffic(moment, client),
    health: health.of(client),
    applicationCategoryUsage: categoriesOf(moment, client).map(({ category, down, up }) => ({
      applicationCategory: category,
      downstreamDataTransferredInBytes: down,
      upstreamDataTransferredInBytes: up,
      isBlockable: BLOCKABLE.includes(category),
      topApplications: applicationsIn(category, down + up),
    })),
  };
  const own = {
    ...base(moment, client),
    defaultName: client.hostName,
    isVoiceDevice: !!client.isPhone,
    wiredClientType: ApiWiredClientType.Edge,
  };
  if (port) {
    const name = port.settings.name || `Port ${port.number}`;
    const duration = moment.stayOf(client);
    return {
      ...own,
      connectedToPorts: [
        {
          ...connection,
          ...cable(moment, client),
          portName: name,
          portMaxSpeed: port.speed,
          connectionDurationInSeconds: duration,
        },
      ],
    };
  }
  const settings = network.wirelessNetwork(radio!.networkId)?.settings;
  const megabits = Math.round(LINK_MEGABITS[radio!.band] * Math.min(1, radio!.snrInDb / 40));
  return {
    ...own,
    ...connection,
    ...signal(moment, client),
    ...air(moment, client),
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
