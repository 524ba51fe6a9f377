import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiEntitiesSelection } from '@common/wire/policies';

interface EntitiesSelectionRecord extends EnumRecord {
  /** The last part of the translation keys for this member. The first part depends on the type of the entities. */
  selector: string;
}

export const entityTypeToPath: Readonly<Partial<Record<string, string>>> = {
  clients: 'entities-selection-enum.clients',
  networks: 'entities-selection-enum.networks',
  'wired-networks': 'entities-selection-enum.wired-networks',
  'wireless-networks': 'entities-selection-enum.wireless-networks',
};

export class EntitiesSelectionEnum extends EnumBase<EntitiesSelectionRecord> {
  static readonly members: EntitiesSelectionEnum[] = [];
  static readonly ALL = this.addMember({
    apiId: ApiEntitiesSelection.All,
    selector: 'ALL',
    str: 'entities-selection-enum.ALL.str',
  });
  static readonly SPECIFIC = this.addMember({
    apiId: ApiEntitiesSelection.Specific,
    selector: 'SPECIFIC',
    str: 'entities-selection-enum.SPECIFIC.str',
  });

  static readonly fallback = this.ALL;

  static getKeys(entityType: string) {
    return new Map(this.members.map(member => [member, member.getKeyFor(entityType)]));
  }

  getKeyFor(entityType: string) {
    const path = entityTypeToPath[entityType];
    return path ? `${path}.${this.memberItem.selector}` : this.getStr();
  }
}
