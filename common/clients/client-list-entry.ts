import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { DataSize } from '@common/core/data-size';
import { Duration } from '@common/core/duration';
import { ifPresent } from '@common/core/records';
import { readName } from '@common/core/texts';
import { Throughput } from '@common/core/throughput';
import { BandEnum } from '@common/devices/band-enum';
import { SignalQualityEnum } from '@common/devices/signal-quality-enum';
import { SignalToNoiseRatio } from '@common/devices/signal-to-noise-ratio';
import { EthernetDuplexEnum } from '@common/ports/ethernet-duplex-enum';
import { EthernetSpeedEnum } from '@common/ports/ethernet-speed-enum';

import { ClientBase, ClientBaseReply } from './client-base';

/** Traffic of a client, and the device that it is connected to. */
export interface ClientTrafficReply {
  deviceId?: string;
  deviceName?: string;
  stateDurationInSeconds?: number;
  connectionDurationInSeconds?: number;
  downstreamThroughputInBitsPerSecond?: number;
  upstreamThroughputInBitsPerSecond?: number;
  downstreamDataTransferredInBytes?: number;
  upstreamDataTransferredInBytes?: number;
  topApplicationCategory?: string;
}

/** The wireless network and radio of a client, and the wired network to which the wireless network is assigned. */
export interface WirelessClientReply {
  signalQuality?: string;
  snrInDb?: number;
  wirelessNetworkId?: string;
  wirelessNetworkName?: string;
  wirelessRadioId?: string;
  wirelessBand?: string;
  isDefaultWiredNetwork?: boolean;
  wiredNetworkId?: string;
  wiredNetworkName?: string;
}

export interface WiredClientPortReply {
  portNumber?: number;
  trunkNumber?: number;
  portSpeed?: string;
  duplex?: string;
  isPoweredByPort?: boolean;
  isPowerCycling?: boolean;
  accessedWiredNetworks?: { networkId?: string; networkName?: string; ipAddress?: string }[];
}

export interface ClientListEntryReply extends ClientBaseReply, ClientTrafficReply, WirelessClientReply {
  applicationsDataPending?: boolean;
  connectedToPorts?: WiredClientPortReply[];
}

/** A client in a list. */
export class ClientListEntry extends ClientBase {
  readonly deviceId?: string;
  readonly deviceName?: string;
  /** How long the client has been connected or disconnected. */
  readonly duration?: Duration;
  readonly downloadThroughput: Throughput;
  readonly uploadThroughput: Throughput;
  readonly totalDataTransferred: DataSize;
  readonly applicationsDataPending: boolean;
  readonly signalQuality: SignalQualityEnum;
  readonly signalToNoiseRatio: SignalToNoiseRatio;
  readonly topApplicationCategory: ApplicationCategoryEnum;
  readonly networkNames: string[] = [];
  readonly networkIds: string[] = [];
  readonly radioId?: string;
  readonly radioBand?: BandEnum;
  readonly portNumber?: number;
  readonly trunkNumber?: number;
  readonly portSpeed?: EthernetSpeedEnum;
  readonly duplex?: EthernetDuplexEnum;
  readonly isPoweredByPort: boolean;
  readonly isPowerCycling: boolean;

  constructor(reply: ClientListEntryReply) {
    super(reply);
    this.deviceId = reply.deviceId;
    this.deviceName = readName(reply.deviceName);
    this.duration = ifPresent(
      reply.stateDurationInSeconds ?? reply.connectionDurationInSeconds,
      seconds => new Duration(seconds),
    );
    this.downloadThroughput = new Throughput(reply.downstreamThroughputInBitsPerSecond ?? 0);
    this.uploadThroughput = new Throughput(reply.upstreamThroughputInBitsPerSecond ?? 0);
    this.totalDataTransferred = new DataSize(
      (reply.downstreamDataTransferredInBytes ?? 0) + (reply.upstreamDataTransferredInBytes ?? 0),
    );
    this.applicationsDataPending = reply.applicationsDataPending ?? false;
    this.signalQuality = SignalQualityEnum.fromApiId(reply.signalQuality) ?? SignalQualityEnum.GOOD;
    this.signalToNoiseRatio = new SignalToNoiseRatio(reply.snrInDb);
    this.topApplicationCategory = getTopApplicationCategory(this.isWired, reply.topApplicationCategory);

    if (this.isWireless) {
      this.radioId = reply.wirelessRadioId;
      this.radioBand = BandEnum.fromApiId(reply.wirelessBand);
      this.addNetwork(reply.wirelessNetworkId, reply.wirelessNetworkName);
      if (!reply.isDefaultWiredNetwork && reply.wiredNetworkId && reply.wiredNetworkName)
        this.addNetwork(reply.wiredNetworkId, reply.wiredNetworkName);
    }

    const ports = (this.isWired && reply.connectedToPorts) || [];
    const networks = ports.flatMap(port => port.accessedWiredNetworks ?? []);
    this.portNumber = firstOf(ports, 'portNumber');
    this.trunkNumber = firstOf(ports, 'trunkNumber');
    this.portSpeed = EthernetSpeedEnum.fromApiId(firstOf(ports, 'portSpeed'));
    this.duplex = EthernetDuplexEnum.fromApiId(firstOf(ports, 'duplex'));
    this.isPoweredByPort = ports.some(port => port.isPoweredByPort);
    this.isPowerCycling = ports.some(port => port.isPowerCycling);
    for (const { networkId, networkName } of networks) this.addNetwork(networkId, networkName);
    this.ipAddress ||= networks.find(({ ipAddress }) => ipAddress)?.ipAddress ?? '';
  }

  /** Returns a filter for the clients of one network. */
  static connectedToNetwork(networkId: string) {
    return ({ networkIds }: ClientListEntry) => networkIds.includes(networkId);
  }

  get networkName() {
    return this.networkNames.join(', ') || undefined;
  }

  private addNetwork(id?: string, name?: string) {
    if (name && !this.networkNames.includes(name)) this.networkNames.push(name);
    if (id && !this.networkIds.includes(id)) this.networkIds.push(id);
  }
}

/** Returns `WIRED` for all wired clients, because the service doesn't divide wired traffic into categories. */
export function getTopApplicationCategory(isWired: boolean, apiId?: string) {
  return isWired
    ? ApplicationCategoryEnum.WIRED
    : (apiId && ApplicationCategoryEnum.fromApiId(apiId)) || ApplicationCategoryEnum.UNKNOWN;
}

function firstOf<K extends keyof WiredClientPortReply>(ports: WiredClientPortReply[], key: K) {
  return ports.find(port => port[key] !== undefined && port[key] !== null)?.[key];
}
