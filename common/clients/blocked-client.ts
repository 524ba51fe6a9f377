import { listOf } from '@common/backend/replies';
import { readEach } from '@common/core/lists';
import { MacAddress } from '@common/core/mac-address';
import { NamedEntity } from '@common/core/named-entity';

interface BlockedClientReply {
  id?: string;
  name?: string | null;
  macAddress?: string;
}

/** A client that can't use any network of the site. */
export class BlockedClient extends NamedEntity {
  readonly macAddress: MacAddress;
  /** `true` while the request to unblock the client is pending. */
  isBeingUnblocked = false;

  constructor({ id, name, macAddress }: BlockedClientReply) {
    super({ id, name: name ?? macAddress?.toUpperCase() });
    this.macAddress = new MacAddress(macAddress);
  }

  prepareData() {
    return { kind: 'clientBlacklist', macAddress: this.macAddress.getFormattedStr() };
  }
}

export class BlockedClientList extends listOf('clientBlacklist', (body?: { elements?: BlockedClientReply[] }) =>
  readEach(body?.elements, client => new BlockedClient(client)),
) {
  sortedBlacklistedClient() {
    return this.clientBlacklist.sort((a, b) => a.name.localeCompare(b.name));
  }
}
