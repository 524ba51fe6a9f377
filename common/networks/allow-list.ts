import { ClientTypeEnum } from '@common/clients/client-type-enum';
import { naturalCompare } from '@common/core/comparators';
import { EntityBase } from '@common/core/entity-base';
import { IpSubnet } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { MacAddress } from '@common/core/mac-address';
import { readName } from '@common/core/texts';

import { AllowListStateEnum } from './allow-list-state-enum';

export interface AllowListClientReply {
  macAddress?: string;
  ipAddress?: string;
  clientId?: string;
  clientName?: string;
  clientType?: string;
  connectionDurationInSeconds?: number;
  isWatchlisted?: boolean;
}

export interface AllowListReply {
  id?: string;
  isExtendAllowListEnabled?: boolean;
  isAllowListEnabled?: boolean;
  allowedClients?: AllowListClientReply[] | null;
  availableClients?: AllowListClientReply[] | null;
  allowListState?: string;
  maxAllowedClients?: number;
  maxEntityAllowedAllowLists?: number;
}

const LIMIT = 10;

export class AllowListClient extends EntityBase {
  readonly macAddress: MacAddress;
  readonly ipAddress?: IpSubnet;
  readonly clientId?: string;
  readonly clientName: string;
  readonly clientType?: ClientTypeEnum;
  readonly connectionDurationInSeconds: number;
  readonly isWatchlisted: boolean;

  constructor(reply: AllowListClientReply) {
    super();
    this.macAddress = new MacAddress(reply.macAddress);
    this.id = this.macAddress.getValue();
    this.ipAddress = reply.ipAddress ? new IpSubnet(reply.ipAddress) : undefined;
    this.clientId = reply.clientId || undefined;
    this.clientName = readName(reply.clientName) ?? this.macAddress.getFormattedStr();
    this.clientType = ClientTypeEnum.fromApiId(reply.clientType);
    this.connectionDurationInSeconds = reply.connectionDurationInSeconds ?? 0;
    this.isWatchlisted = reply.isWatchlisted ?? false;
  }

  getName() {
    return this.clientName;
  }

  getIcon() {
    return this.isWatchlisted ? 'qv-client-watchlist' : 'qv-client';
  }

  /** Compares two clients by the duration of their connection, the longest first. */
  compareByConnectionDuration(other: AllowListClient) {
    return other.connectionDurationInSeconds - this.connectionDurationInSeconds;
  }

  compareByName(other: AllowListClient) {
    return naturalCompare(this.clientName, other.clientName);
  }
}

/**
 * The clients that a wireless network or a port accepts (`allowedClients`), and new clients found during a search
 * (`availableClients`).
 */
export class AllowList {
  readonly id?: string;
  isExtendAllowListEnabled: boolean;
  isAllowListEnabled: boolean;
  readonly allowedClients: AllowListClient[];
  readonly availableClients: AllowListClient[];
  readonly allowListState: AllowListStateEnum;
  readonly maxAllowedClients: number;
  readonly maxEntityAllowedAllowLists: number;

  constructor(private readonly reply: AllowListReply) {
    this.id = reply.id;
    this.isExtendAllowListEnabled = reply.isExtendAllowListEnabled ?? false;
    this.isAllowListEnabled = reply.isAllowListEnabled ?? false;
    this.allowedClients = clientsOf(reply.allowedClients).sort((a, b) => a.compareByName(b));
    this.availableClients = clientsOf(reply.availableClients).sort((a, b) => a.compareByConnectionDuration(b));
    this.allowListState = AllowListStateEnum.fromApiId(reply.allowListState);
    this.maxAllowedClients = reply.maxAllowedClients ?? LIMIT;
    this.maxEntityAllowedAllowLists = reply.maxEntityAllowedAllowLists ?? LIMIT;
  }

  trackByClientIdentifierFn(this: void, _index: number, client: AllowListClient) {
    return client.id;
  }

  /** Creates the allow list again from the original response, without later changes. */
  copy() {
    return new AllowList(this.reply);
  }

  /**
   * Switches the extend mode off. This mode opens a network or port to every client, so only a search for clients may
   * switch it on.
   */
  prepareData() {
    return { id: this.id, isAllowListEnabled: this.isAllowListEnabled, isExtendAllowListEnabled: false };
  }
}

function clientsOf(replies?: AllowListClientReply[] | null) {
  return readEach(replies, client => new AllowListClient(client));
}
