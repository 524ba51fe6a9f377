import { EntityBase } from './entity-base';
import { readName } from './texts';

export interface NamedRecord {
  id?: string;
  name?: string;
}

export class NamedEntity extends EntityBase {
  name: string;

  constructor(record: NamedRecord = {}) {
    super();
    this.id = record.id ?? '';
    this.name = readName(record.name) ?? '';
  }

  getName() {
    return this.name;
  }
}
