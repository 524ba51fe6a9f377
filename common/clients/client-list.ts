import { compareChain, naturalCompare } from '@common/core/comparators';
import { readEach } from '@common/core/lists';

import { ClientListEntry, ClientListEntryReply } from './client-list-entry';

/** The clients of the site: the connected ones, and those on the user's watch list. */
export class ClientList {
  private readonly entries: ClientListEntry[];
  private readonly connected: ClientListEntry[];
  private readonly watchlisted: ClientListEntry[];

  constructor(body?: { elements?: ClientListEntryReply[] }) {
    this.entries = readEach(body?.elements, client => new ClientListEntry(client)).sort(ClientList.clientCompare);
    this.connected = this.entries.filter(({ isOnline }) => isOnline);
    this.watchlisted = this.entries.filter(({ isWatchlisted }) => isWatchlisted);
  }

  /** Sorts clients by health (the most severe first), status and name. */
  static clientCompare(this: void, a: ClientListEntry, b: ClientListEntry) {
    return compareChain([
      () => a.health.severity.compareTo(b.health.severity),
      () => a.status.compareTo(b.status),
      () => naturalCompare(a.name, b.name),
    ]);
  }

  getSortedClientList() {
    return this.connected;
  }

  getSortedClientsWatchlisted() {
    return this.watchlisted;
  }

  canAddWatchlistClient(maximum = 0) {
    return this.watchlisted.length < maximum;
  }

  getEntity(id: string) {
    return this.entries.find(client => client.id === id);
  }
}
