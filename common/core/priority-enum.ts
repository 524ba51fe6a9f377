import { EnumBase } from './enum-base';

/** The order in which WAN links are used. */
export class PriorityEnum extends EnumBase {
  static readonly members: PriorityEnum[] = [];
  static readonly PRIMARY = this.addRanked({ id: '1', str: 'priority-enum.PRIMARY.str' });
  static readonly SECONDARY = this.addRanked({ id: '2', str: 'priority-enum.SECONDARY.str' });
  static readonly UNKNOWN = this.addRanked({ id: '-1', str: 'priority-enum.UNKNOWN.str' });

  /** Accepts numbers, too, because the API sends them. */
  static override fromId(id?: string | number) {
    return this.findById(String(id)) ?? this.UNKNOWN;
  }

  override getLabel() {
    return 'priority-enum.label';
  }
}
