/** Endpoints for the ports of a switch: the devices and clients behind each port, and its allow list. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { allowListOf, isAdmitted, portListId } from '../model/network/allow-lists';
import { snapshotOf } from '../model/network/changes';
import { type Device, nameOf, type Port } from '../model/network/device';
import type { Snapshot } from '../model/network/snapshot';
import { clientNameOf } from '../model/network/network';
import { AllowListBody, allowListRecord, writeAllowList } from './allow-lists';
import { deviceOf } from './inventory';
import type { Rest } from './rest';

/**
 * Port and trunk numbers arrive as object keys, which are strings. The pattern admits digits only,
 * so the conversion with Number further down can't give NaN.
 */
const Lists = Type.Record(Type.String({ pattern: '^\\d+$' }), AllowListBody);

/**
 * Both endpoints answer with the same details record, so a client that has saved its allow lists
 * needs no second request.
 */
export function deviceDetails(rest: Rest): void {
  rest.site.get('deviceDetails/:deviceId', call => details(snapshotOf(call.site), deviceOf(call)));

  rest.site.put(
    'deviceDetails/:deviceId',
    {
      permission: ApiSitePermission.ExtendWiredPortAllowListUpdateAll,
      body: Type.Object({ id: Type.String(), allowListByPortNumber: Lists, allowListByTrunkNumber: Lists }),
    },
    call => {
      const device = deviceOf(call);
      // Ports and trunks are numbered separately, so the kind is part of the list's id: port 1 and
      // trunk 1 have different lists. Lists for numbers that the request doesn't mention are left
      // as they are.
      for (const [kind, lists] of [
        ['port', call.body.allowListByPortNumber],
        ['trunk', call.body.allowListByTrunkNumber],
      ] as const)
        for (const [number, body] of Object.entries(lists))
          writeAllowList(allowListOf(call.site.network, portListId(device, kind, Number(number))), body);
      // The snapshot is requested after the lists are written, as it is used to describe them in
      // the response.
      return details(snapshotOf(call.site), device);
    },
  );
}

function details(snapshot: Snapshot, device: Device): object {
  const { network } = snapshot;
  // Ports in a trunk are handled through their trunk, and a port that serves as a WAN has no place
  // in these tables.
  const single = device.ports.filter(port => port.trunkNumber === undefined && !network.wanOn(port));
  // The ports of a trunk share its number, so the set reduces them to one entry per trunk. Ports
  // without a trunk contribute undefined, which is filtered out.
  const trunks = [...new Set(device.ports.map(({ trunkNumber }) => trunkNumber))].filter(
    number => number !== undefined,
  );
  const listsOf = (kind: 'port' | 'trunk', numbers: number[]) =>
    Object.fromEntries(numbers.map(number => [number, allowListOf(network, portListId(device, kind, number))]));
  const byPort = listsOf(
    'port',
    single.map(({ number }) => number),
  );
  const byTrunk = listsOf('trunk', trunks);
  const recordsOf = (lists: typeof byPort) =>
    Object.fromEntries(Object.entries(lists).map(([number, list]) => [number, allowListRecord(snapshot, list)]));
  const allowedOf = (lists: typeof byPort) =>
    Object.fromEntries(
      Object.entries(lists)
        // leave out ports that admit all clients: the allow list is disabled, or a search for clients is running
        .filter(([, { isEnabled, searchTime }]) => isEnabled && searchTime === undefined)
        .map(([number, { allowed }]) => [
          number,
          [...allowed].map(macAddress => {
            // An allow list can hold an address that belongs to no known client; the address then
            // stands in for the name.
            const client = network.clients.find(one => one.macAddress === macAddress);
            return { macAddress, name: client ? clientNameOf(client) : macAddress };
          }),
        ]),
    );
  // For trunk entries, portNumber holds the number of the trunk. What is found behind ports 5 and
  // 6 of trunk 1 is all listed under 1.
  return {
    id: device.id,
    portForwardingTableEntries: single.flatMap(port =>
      entitiesBehind(snapshot, port).map(entry => ({ ...entry, portNumber: port.number })),
    ),
    trunkForwardingTableEntries: device.ports
      .filter(({ trunkNumber }) => trunkNumber !== undefined)
      .flatMap(port => entitiesBehind(snapshot, port).map(entry => ({ ...entry, portNumber: port.trunkNumber }))),
    allowListByPortNumber: recordsOf(byPort),
    allowListByTrunkNumber: recordsOf(byTrunk),
    allowedWiredClientsDevicesByPortNumber: allowedOf(byPort),
    allowedWiredClientsDevicesByTrunkNumber: allowedOf(byTrunk),
  };
}

/** Returns the devices and clients behind a port. For the uplink, returns only the next device. */
function entitiesBehind(snapshot: Snapshot, port: Port): object[] {
  const { network } = snapshot;
  if (!snapshot.isLinkUp(port)) return [];
  const networkOf = (id: string) => network.wiredNetwork(id)?.settings;
  // A client that the allow list turns away is listed although it isn't connected. Other
  // disconnected clients are left out.
  const directClients = network.clients.filter(
    client => client.port === port && (snapshot.isConnected(client) || !isAdmitted(network, client)),
  );
  // Lists a device followed by everything below it, depth first: a switch with an access point
  // behind it gives the switch, then the access point. The recursion ends only if childrenOf never
  // leads back to a device above.
  const withDevicesBehind = (device: Device): Device[] => [
    device,
    ...snapshot.childrenOf(device).flatMap(withDevicesBehind),
  ];
  // The device at the far end of an uplink is the parent, so descending from it would list what is
  // below the parent and not what is behind this port.
  const devices = port.peer
    ? port === port.device.uplink
      ? [port.peer.device]
      : withDevicesBehind(port.peer.device)
    : [];
  // Clients of every device found behind the port are included, so a wireless client shows up at
  // the switch port that its access point is connected to.
  const clients = port === port.device.uplink ? [] : [...directClients, ...devices.flatMap(snapshot.clientsOf)];
  const { management } = network;
  // Devices are listed in the management network, clients in their own. A null VLAN becomes
  // undefined, which JSON leaves out.
  return [
    ...devices.map(device => ({
      macAddress: device.macAddress,
      vlanId: management.settings.vlanId ?? undefined,
      name: nameOf(device),
      deviceId: device.id,
      networkName: management.settings.wiredNetworkName,
    })),
    ...clients.map(client => ({
      macAddress: client.macAddress,
      vlanId: networkOf(client.networkId)?.vlanId ?? undefined,
      name: clientNameOf(client),
      clientId: client.id,
      networkName: networkOf(client.networkId)?.wiredNetworkName,
    })),
  ];
}
