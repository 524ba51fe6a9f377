import { NamedEntity, NamedRecord } from '@common/core/named-entity';

interface SiteRecord extends NamedRecord {
  wiredNetworkIds?: string[];
  wirelessNetworkIds?: string[];
}

/** A site to which policies refer: its name and the IDs of its networks. */
export class SiteDescription extends NamedEntity {
  readonly wiredNetworkIds: string[];
  readonly wirelessNetworkIds: string[];

  constructor(record: SiteRecord = {}) {
    super(record);
    this.wiredNetworkIds = record.wiredNetworkIds ?? [];
    this.wirelessNetworkIds = record.wirelessNetworkIds ?? [];
  }
}
