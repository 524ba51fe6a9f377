import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { DataSize } from '@common/core/data-size';
import { Duration } from '@common/core/duration';
import { readEach } from '@common/core/lists';
import { readName } from '@common/core/texts';
import { Throughput } from '@common/core/throughput';
import { SharedService, SharedServiceReply } from '@common/networks/shared-service';

import { ClientBase, ClientBaseReply } from './client-base';
import { ClientConnection, ClientConnectionReply } from './client-connection';
import { WiredClientTypeEnum } from './wired-client-type-enum';

interface AccessedNetworkReply {
  networkId?: string;
  networkName?: string;
  ipAddress?: string;
  hostName?: string;
  dnsDomainSuffix?: string;
  canReserveIpAddress?: boolean;
}

export interface ClientDetailsReply extends ClientBaseReply, Omit<ClientConnectionReply, keyof ClientBaseReply> {
  defaultName?: string;
  isVoiceDevice?: boolean;
  wiredClientType?: string;
  connectedToPorts?: (ClientConnectionReply & { accessedWiredNetworks?: AccessedNetworkReply[] })[];
  vizuzovoServices?: SharedServiceReply[];
}

/** All data of one client, with its connections. */
export class ClientDetails extends ClientBase {
  /** The name that the service uses if the user hasn't set one. */
  readonly defaultName: string;
  readonly duration: Duration;
  readonly wiredClientType: WiredClientTypeEnum;
  readonly clientConnections: ClientConnection[];
  readonly sharedServices: SharedService[];

  constructor(reply: ClientDetailsReply) {
    super(reply);
    this.defaultName = readName(reply.defaultName) ?? '';
    this.duration = new Duration(reply.stateDurationInSeconds ?? 0);
    this.wiredClientType = reply.isVoiceDevice
      ? WiredClientTypeEnum.VOICE
      : (WiredClientTypeEnum.fromApiId(reply.wiredClientType) ?? WiredClientTypeEnum.EDGE);
    this.clientConnections = (this.isWired ? getWiredConnections(reply) : [reply]).map(
      connection => new ClientConnection(connection, this.type),
    );
    this.ipAddress ||= this.networkIpAddress ?? '';
    this.sharedServices = readEach(reply.vizuzovoServices, service => new SharedService(service)).sort((a, b) =>
      typeOf(a).localeCompare(typeOf(b)),
    );
  }

  // If a client has several connections, the following values come from the first one.
  get deviceName() {
    return this.connection?.deviceName;
  }
  get deviceId() {
    return this.connection?.deviceId;
  }
  get networkId() {
    return this.connection?.networkId;
  }
  get networkIpAddress() {
    return this.connection?.networkIpAddress;
  }
  get radioId() {
    return this.connection?.radioId;
  }
  get radioBand() {
    return this.connection?.band;
  }
  get signalQuality() {
    return this.connection?.signalQuality;
  }
  get signalToNoiseRatio() {
    return this.connection?.signalToNoiseRatio?.getValue();
  }
  get portNumber() {
    return this.connection?.portNumber;
  }
  get portName() {
    return this.connection?.portName;
  }
  get trunkNumber() {
    return this.connection?.trunkNumber;
  }
  get trunkName() {
    return this.connection?.trunkName;
  }
  get isPoweredByPort() {
    return this.connection?.isPoweredByPort ?? false;
  }
  get isPowerCycling() {
    return this.connection?.isPowerCycling ?? false;
  }
  get uploadThroughput() {
    return this.connection?.uploadThroughput ?? new Throughput(0);
  }
  get downloadThroughput() {
    return this.connection?.downloadThroughput ?? new Throughput(0);
  }
  get totalDataTransferred() {
    return this.connection?.totalDataTransferred ?? new DataSize();
  }
  get totalDataDownloaded() {
    return this.connection?.totalDataDownloaded ?? new DataSize();
  }
  get totalDataUploaded() {
    return this.connection?.totalDataUploaded ?? new DataSize();
  }
  get applicationUsageSortedList(): ApplicationCategoryUsage[] {
    return this.connection?.applicationUsageSortedList ?? [];
  }
  get topApplicationCategory() {
    return this.connection?.topApplicationCategory;
  }

  /** The speed of the fastest connection. */
  get portSpeed() {
    const speeds = this.clientConnections.flatMap(({ portSpeed }) => portSpeed ?? []);
    return speeds.sort((a, b) => (b.getValueMbps() ?? 0) - (a.getValueMbps() ?? 0))[0];
  }

  get networkName() {
    const names = this.clientConnections.flatMap(connection => [
      connection.networkName,
      connection.hasNonDefaultUnderlyingWiredNetwork && connection.wirelessUnderlyingWiredNetworkName,
    ]);
    return [...new Set(names)].filter(Boolean).join(', ') || undefined;
  }

  get isInfrastructureWiredType() {
    return this.isWired && this.wiredClientType === WiredClientTypeEnum.INFRASTRUCTURE;
  }

  getClientTypeIcon() {
    if (this.isWatchlisted) return 'qv-client-watchlist';
    return this.isWired ? this.wiredClientType.getIcon() : 'qv-client';
  }

  /** Returns the body of the request that renames the client. An empty name restores the default name. */
  prepareData() {
    return { kind: 'clientDetails', name: this.name === this.defaultName ? '' : this.name };
  }

  private get connection(): ClientConnection | undefined {
    return this.clientConnections[0];
  }
}

/** Returns one connection for each combination of port and network. */
function getWiredConnections({
  connectedToPorts,
  stateDurationInSeconds,
}: ClientDetailsReply): ClientConnectionReply[] {
  return (connectedToPorts ?? []).flatMap(({ accessedWiredNetworks, ...reply }) => {
    const port = { ...reply, connectionDurationInSeconds: reply.connectionDurationInSeconds || stateDurationInSeconds };
    if (!accessedWiredNetworks?.length) return port;
    return accessedWiredNetworks.map(
      ({ networkId, networkName, hostName, dnsDomainSuffix, canReserveIpAddress, ipAddress }) => ({
        ...port,
        networkId,
        networkName,
        hostName,
        dnsDomainSuffix,
        canReserveIpAddress,
        networkIpAddress: ipAddress,
      }),
    );
  });
}

const typeOf = ({ serviceType }: SharedService) => String(serviceType?.getId() ?? '');
