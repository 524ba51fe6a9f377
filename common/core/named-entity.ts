import { EntityBase } from './entity-base';

export interface NamedRecord {
  id?: string;
  name?: string;
}

export class NamedEntity extends EntityBase {
  name: string;

  constructor(record: NamedRecord = {}) {
    super();
    this.id = record.id ?? '';
    this.name = record.name ?? '';
  }

  getName() {
    return this.name;
  }
}
