/** Endpoints for allow lists: the clients that may use a wireless network, a port or a link aggregation. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiClientType } from '@common/wire/clients';
import { ApiAllowListAction } from '@common/wire/networks';
import { nowInSeconds } from '../model/alerts';
import {
  allowListOf,
  MAX_ALLOW_LISTS,
  MAX_ALLOWED_CLIENTS,
  portListId,
  stateOfList,
} from '../model/network/allow-lists';
import { snapshotOf } from '../model/network/changes';
import type { Snapshot } from '../model/network/snapshot';
import { type AllowList, type Client, clientNameOf } from '../model/network/network';
import { conflict, notFound } from '../http-error';
import type { Rest, SiteCall } from './rest';

export const AllowListBody = Type.Object({
  id: Type.String(),
  isExtendAllowListEnabled: Type.Boolean(),
  isAllowListEnabled: Type.Boolean(),
});
const MacAddresses = Type.Object({ macAddresses: Type.Array(Type.String()) });

/** The interval at which a search for clients lists another client. */
const SECONDS_BETWEEN_FINDS = 4;

export function allowLists(rest: Rest): void {
  const { ExtendWirelessNetworkAllowListUpdateAll, ExtendWiredPortAllowListUpdateAll } = ApiSitePermission;
  const wireless = {
    update: ExtendWirelessNetworkAllowListUpdateAll,
    add: ApiSitePermission.ExtendWirelessNetworkAllowListExecuteAddToAllowList,
    remove: ApiSitePermission.ExtendWirelessNetworkAllowListExecuteRemoveFromAllowList,
  };
  const wired = {
    update: ExtendWiredPortAllowListUpdateAll,
    add: ApiSitePermission.ExtendWiredPortAllowListExecuteAddToAllowList,
    remove: ApiSitePermission.ExtendWiredPortAllowListExecuteRemoveFromAllowList,
  };

  // Both kinds of list share their handlers and differ in how the list is found and which
  // permissions are needed. In this loop listOf is the lookup function of the current kind, and it
  // throws if the list doesn't exist.
  for (const [path, listOf, permissions] of [
    ['extendWirelessNetworkAllowList/:listId', wirelessList, wireless],
    ['extendWiredPortAllowList/:listId', wiredList, wired],
  ] as const) {
    // Looks the list up again and asks for a snapshot at the time of the call, so a handler that
    // ends with it answers with the state after its change.
    const record = (call: SiteCall) => allowListRecord(snapshotOf(call.site), listOf(call));

    rest.site.get(path, record);

    rest.site.put(path, { permission: permissions.update, body: AllowListBody }, call => {
      writeAllowList(listOf(call), call.body);
      return record(call);
    });

    rest.site.action(
      path,
      ApiAllowListAction.AddToAllowList,
      { permission: permissions.add, body: MacAddresses },
      call => {
        const { allowed } = listOf(call);
        // Checked before the first address is added, so a request is either taken as a whole or
        // changes nothing.
        if (allowed.size + call.body.macAddresses.length > MAX_ALLOWED_CLIENTS) throw conflict('The list is full');
        for (const macAddress of call.body.macAddresses) allowed.add(macAddress);
        return record(call);
      },
    );

    rest.site.action(
      path,
      ApiAllowListAction.RemoveFromAllowList,
      { permission: permissions.remove, body: MacAddresses },
      call => {
        // Removing an address that isn't on the list has no effect and raises no error.
        for (const macAddress of call.body.macAddresses) listOf(call).allowed.delete(macAddress);
        return record(call);
      },
    );
  }
}

/**
 * The id of a wireless network also serves as the id of its allow list, so a list can be reached
 * only while its network exists.
 */
function wirelessList({ site: { network }, params }: SiteCall): AllowList {
  if (!network.wirelessNetwork(params['listId'])) throw notFound('Allow list');
  return allowListOf(network, params['listId']);
}

/**
 * The id in the path isn't parsed. It is rebuilt for the site's devices from the number in the
 * query and compared, so path and query must agree. With portNumber=3 the kind is port and the
 * number 3; without portNumber, trunkNumber is read instead.
 */
function wiredList({ site: { network }, params, query }: SiteCall): AllowList {
  const kind = query['portNumber'] === undefined ? 'trunk' : 'port';
  const number = Number(query[`${kind}Number`]);
  if (!network.devices.some(device => portListId(device, kind, number) === params['listId']))
    throw notFound('Allow list');
  return allowListOf(network, params['listId']);
}

export function writeAllowList(
  list: AllowList,
  body: { isExtendAllowListEnabled: boolean; isAllowListEnabled: boolean },
): void {
  list.isEnabled = body.isAllowListEnabled;
  // Keeps the start time while a search is running, so saving the settings again doesn't restart
  // it. Switching the search off clears the time, and the next search begins with one client
  // again.
  list.searchTime = body.isExtendAllowListEnabled ? (list.searchTime ?? nowInSeconds()) : undefined;
}

export function allowListRecord(snapshot: Snapshot, list: AllowList): object {
  const { network } = snapshot;
  // Gives the ids of the lists that can cover a client. A wired client belongs to the list of its
  // port and that of its trunk, with 0 as the number if the port has no trunk. A wireless client
  // belongs to the list of its network.
  const ids = ({ port, radio }: Client) =>
    port
      ? [portListId(port.device, 'port', port.number), portListId(port.device, 'trunk', port.trunkNumber ?? 0)]
      : [radio?.networkId];
  // Counts how many clients the search may show so far. It starts with one and grows by one every
  // four seconds: after 9 seconds it is 1 + floor(9 / 4) = 3. Without a search it is 0.
  const found =
    list.searchTime === undefined ? 0 : 1 + Math.floor((snapshot.time - list.searchTime) / SECONDS_BETWEEN_FINDS);
  const unlisted = found
    ? network.clients.filter(
        client => !list.allowed.has(client.macAddress) && ids(client).includes(list.id) && snapshot.isConnected(client),
      )
    : [];
  // An address can be on the list without a known client. Its record then holds the address alone.
  const record = (macAddress: string) => {
    const client = network.clients.find(one => one.macAddress === macAddress);
    return {
      macAddress,
      ...(client && {
        ipAddress: client.ipAddress,
        clientId: client.id,
        clientName: clientNameOf(client),
        clientType: client.port ? ApiClientType.Wired : ApiClientType.Wireless,
        connectionDurationInSeconds: snapshot.stateSecondsOf(client),
        isWatchlisted: client.isWatched,
      }),
    };
  };
  // Finding clients is worked out from the elapsed time on each read, so nothing has to run in the
  // background or be stored. The available clients keep the order of network.clients.
  return {
    id: list.id,
    isAllowListEnabled: list.isEnabled,
    isExtendAllowListEnabled: list.searchTime !== undefined,
    allowedClients: [...list.allowed].map(record),
    availableClients: unlisted.slice(0, found).map(({ macAddress }) => record(macAddress)),
    allowListState: stateOfList(network, list),
    maxAllowedClients: MAX_ALLOWED_CLIENTS,
    maxEntityAllowedAllowLists: MAX_ALLOW_LISTS,
  };
}
