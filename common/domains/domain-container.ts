import { readEach } from '@common/core/lists';
import { NamedEntity } from '@common/core/named-entity';

interface DomainRecord {
  id?: string;
  domainName?: string;
}

/** Sites that are joined by connections between them. */
export class Domain extends NamedEntity {
  constructor(record: DomainRecord) {
    super({ id: record.id, name: record.domainName });
  }
}

export class DomainContainer {
  /** How many domains the person may own. */
  readonly maxElements: number;
  readonly domains: Domain[];

  constructor(body?: { maxElements?: number; elements?: DomainRecord[] }) {
    this.maxElements = body?.maxElements ?? 1;
    this.domains = readEach(body?.elements, record => new Domain(record));
  }

  get canAddNewEntities() {
    return this.domains.length < this.maxElements;
  }
}
