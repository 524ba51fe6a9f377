/** The devices and clients on each port of a switch, and the ports' allow lists. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { allowListOf, isAdmitted, portListId } from '../model/network/allow-lists';
import { momentOf } from '../model/network/changes';
import { type Device, nameOf, type Port } from '../model/network/device';
import type { Moment } from '../model/network/moment';
import { clientNameOf } from '../model/network/network';
import { AllowListBody, allowListRecord, writeAllowList } from './allow-lists';
import { deviceOf } from './inventory';
import type { Rest } from './rest';

const Lists = Type.Record(Type.String({ pattern: '^\\d+$' }), AllowListBody);

export function deviceDetails(rest: Rest): void {
  rest.site.get('deviceDetails/:deviceId', call => details(momentOf(call.site), deviceOf(call)));

  rest.site.put(
    'deviceDetails/:deviceId',
    {
      may: ApiSitePermission.ExtendWiredPortAllowListUpdateAll,
      body: Type.Object({ id: Type.String(), allowListByPortNumber: Lists, allowListByTrunkNumber: Lists }),
    },
    call => {
      const device = deviceOf(call);
      for (const [kind, lists] of [
        ['port', call.body.allowListByPortNumber],
        ['trunk', call.body.allowListByTrunkNumber],
      ] as const)
        for (const [number, body] of Object.entries(lists))
          writeAllowList(allowListOf(call.site.network, portListId(device, kind, Number(number))), body);
      return details(momentOf(call.site), device);
    },
  );
}

function details(moment: Moment, device: Device): object {
  const { network } = moment;
  const single = device.ports.filter(port => port.trunkNumber === undefined && !network.wanOn(port));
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
    Object.fromEntries(Object.entries(lists).map(([number, list]) => [number, allowListRecord(moment, list)]));
  // without an enabled allow list, a port admits all clients
  const allowedOf = (lists: typeof byPort) =>
    Object.fromEntries(
      Object.entries(lists)
        .filter(([, { isEnabled, extendedTime }]) => isEnabled && extendedTime === undefined)
        .map(([number, { allowed }]) => [
          number,
          [...allowed].map(macAddress => ({
            macAddress,
            name: network.clients.find(client => client.macAddress === macAddress)?.name ?? macAddress,
          })),
        ]),
    );
  return {
    id: device.id,
    portForwardingTableEntries: single.flatMap(port =>
      heardOn(moment, port).map(entry => ({ ...entry, portNumber: port.number })),
    ),
    trunkForwardingTableEntries: device.ports
      .filter(({ trunkNumber }) => trunkNumber !== undefined)
      .flatMap(port => heardOn(moment, port).map(entry => ({ ...entry, portNumber: port.trunkNumber }))),
    allowListByPortNumber: recordsOf(byPort),
    allowListByTrunkNumber: recordsOf(byTrunk),
    allowedWiredClientsDevicesByPortNumber: allowedOf(byPort),
    allowedWiredClientsDevicesByTrunkNumber: allowedOf(byTrunk),
  };
}

/**
 * Returns the devices and clients behind a port. Behind the uplink only the next device, else the list would contain
 * the whole site.
 */
function heardOn(moment: Moment, port: Port): object[] {
  const { network } = moment;
  if (!moment.isLinkUp(port)) return [];
  const networkOf = (id: string) => network.wiredNetwork(id)?.settings;
  const own = network.clients.filter(
    client => client.port === port && (moment.isConnected(client) || !isAdmitted(network, client)),
  );
  const below = (device: Device): Device[] => [device, ...moment.childrenOf(device).flatMap(below)];
  const devices = port.peer ? (port === port.device.uplink ? [port.peer.device] : below(port.peer.device)) : [];
  const clients = port === port.device.uplink ? [] : [...own, ...devices.flatMap(moment.clientsOf)];
  const { management } = network;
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
