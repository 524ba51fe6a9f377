import { MacAddress } from '@common/core/mac-address';
import { readName } from '@common/core/texts';
import { AllowList, AllowListReply } from '@common/networks/allow-list';

export interface ForwardingTableEntryReply {
  portNumber?: number;
  macAddress?: string;
  vlanId?: number;
  name?: string;
  deviceId?: string;
  clientId?: string;
  networkName?: string;
}

export interface AllowedWiredClientReply {
  macAddress?: string;
  name?: string;
}

type ByNumber<T> = Record<string, T>;

export interface DeviceForwardingTableReply {
  id?: string;
  portForwardingTableEntries?: ForwardingTableEntryReply[];
  trunkForwardingTableEntries?: ForwardingTableEntryReply[];
  allowedWiredClientsDevicesByPortNumber?: ByNumber<AllowedWiredClientReply[]>;
  allowedWiredClientsDevicesByTrunkNumber?: ByNumber<AllowedWiredClientReply[]>;
  allowListByPortNumber?: ByNumber<AllowListReply> | null;
  allowListByTrunkNumber?: ByNumber<AllowListReply> | null;
}

/** An Ethernet port or a link aggregation. */
interface Port {
  type: 'ethernet' | 'trunk';
  portNumber?: number;
  trunkNumber?: number;
}

/** A client or device at a port: either connected, or offline but on the allow list of the port. */
export class ForwardingTableEntry {
  readonly portNumber?: number;
  readonly macAddress: MacAddress;
  readonly vlanId?: number;
  readonly name?: string;
  readonly deviceId?: string;
  readonly clientId?: string;
  readonly networkName?: string;

  constructor(
    reply: ForwardingTableEntryReply,
    readonly isOnline: boolean,
    readonly isBlocked: boolean,
  ) {
    this.portNumber = reply.portNumber;
    this.macAddress = new MacAddress(reply.macAddress);
    this.vlanId = reply.vlanId;
    this.name = readName(reply.name);
    this.deviceId = reply.deviceId;
    this.clientId = reply.clientId;
    this.networkName = readName(reply.networkName);
  }

  get isClient() {
    return !!this.clientId;
  }

  get isKnown() {
    return !!(this.clientId || this.deviceId);
  }

  getIcon() {
    return 'qv-client';
  }
}

export class AllowedWiredClientDevice {
  readonly macAddress: MacAddress;
  readonly name?: string;

  constructor(reply: AllowedWiredClientReply) {
    this.macAddress = new MacAddress(reply.macAddress);
    this.name = readName(reply.name);
  }
}

export type ForwardingMap = Map<number, ForwardingTableEntry[]>;

/**
 * The clients and devices that are connected to each port and link aggregation of a device, and the allow lists of
 * these ports.
 */
export class DeviceForwardingTable {
  readonly id: string;
  private readonly ports: ForwardingMap;
  private readonly trunks: ForwardingMap;
  private readonly allowListByPortNumber: Map<string, AllowList>;
  private readonly allowListByTrunkNumber: Map<string, AllowList>;

  constructor(reply: DeviceForwardingTableReply) {
    this.id = reply.id ?? '';
    this.ports = forwardingMapOf(reply.portForwardingTableEntries, reply.allowedWiredClientsDevicesByPortNumber);
    this.trunks = forwardingMapOf(reply.trunkForwardingTableEntries, reply.allowedWiredClientsDevicesByTrunkNumber);
    this.allowListByPortNumber = allowListsOf(reply.allowListByPortNumber);
    this.allowListByTrunkNumber = allowListsOf(reply.allowListByTrunkNumber);
  }

  /** Returns the allowed clients of each port, and adds those that are offline to `forwardingMap`. */
  static getAllowedWiredClientsDevicesMap(allowed: ByNumber<AllowedWiredClientReply[]>, forwardingMap: ForwardingMap) {
    const allowedByNumber = new Map<number, AllowedWiredClientDevice[]>();
    for (const [key, replies] of Object.entries(allowed)) {
      const portNumber = Number(key);
      const entries = forwardingMap.get(portNumber) ?? [];
      forwardingMap.set(portNumber, entries);
      const clients = replies.map(reply => {
        const client = new AllowedWiredClientDevice(reply);
        if (!entries.some(({ macAddress }) => macAddress.getFormattedStr() === client.macAddress.getFormattedStr()))
          entries.push(new ForwardingTableEntry({ ...reply, portNumber }, false, false));
        return client;
      });
      allowedByNumber.set(portNumber, clients);
    }
    return allowedByNumber;
  }

  getPortToForwardingTableMap(port: Port): ForwardingTableEntry[] {
    return (port.type === 'trunk' ? this.trunks.get(port.trunkNumber!) : this.ports.get(port.portNumber!)) ?? [];
  }

  getPortNbToForwardingTableMap() {
    return this.ports;
  }

  getTrunkNbToForwardingTableMap() {
    return this.trunks;
  }

  getAllowList(port: Port) {
    const [lists, key] = this.allowListsFor(port);
    return lists.get(key);
  }

  setAllowList(port: Port, allowList: AllowList) {
    const [lists, key] = this.allowListsFor(port);
    lists.set(key, allowList);
  }

  prepareData() {
    return {
      id: this.id,
      allowListByPortNumber: bodiesOf(this.allowListByPortNumber),
      allowListByTrunkNumber: bodiesOf(this.allowListByTrunkNumber),
    };
  }

  private allowListsFor(port: Port): [lists: Map<string, AllowList>, key: string] {
    return port.type === 'trunk'
      ? [this.allowListByTrunkNumber, String(port.trunkNumber)]
      : [this.allowListByPortNumber, String(port.portNumber)];
  }
}

/**
 * Returns the clients of each port. If a port has a list of allowed clients, all other clients of the port are marked
 * as blocked.
 */
function forwardingMapOf(
  replies: ForwardingTableEntryReply[] = [],
  allowed: ByNumber<AllowedWiredClientReply[]> = {},
): ForwardingMap {
  const map: ForwardingMap = new Map();
  for (const reply of replies) {
    if (reply.portNumber === undefined) continue;
    const allowedClients = allowed[reply.portNumber];
    const isBlocked = !!allowedClients && !allowedClients.some(({ macAddress }) => macAddress === reply.macAddress);
    const entry = new ForwardingTableEntry(reply, true, isBlocked);
    map.set(reply.portNumber, [...(map.get(reply.portNumber) ?? []), entry]);
  }
  return map;
}

function allowListsOf(replies?: ByNumber<AllowListReply> | null) {
  return new Map(Object.entries(replies ?? {}).map(([number, reply]) => [number, new AllowList(reply)]));
}

function bodiesOf(allowLists: Map<string, AllowList>) {
  return Object.fromEntries([...allowLists].map(([number, allowList]) => [number, allowList.prepareData()]));
}
