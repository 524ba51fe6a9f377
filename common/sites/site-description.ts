import { NamedEntity, NamedRecord } from '@common/core/named-entity';

interface SiteRecord extends NamedRecord {
  wiredNetworkIds?: string[];
  wirelessNetworkIds?: string[];
}

/** The name of a site and the IDs of its networks, in the data of policies. */
export class SiteDescription extends NamedEntity {
  readonly wiredNetworkIds: string[];
  readonly wirelessNetworkIds: string[];

  constructor(record: SiteRecord = {}) {
    super(record);
    this.wiredNetworkIds = record.wiredNetworkIds ?? [];
    this.wirelessNetworkIds = record.wirelessNetworkIds ?? [];
  }
}
