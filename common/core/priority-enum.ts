import { EnumBase } from './enum-base';

/** In which order the WAN links are used. */
export class PriorityEnum extends EnumBase {
  static readonly members: PriorityEnum[] = [];
  static readonly PRIMARY = this.addMember({ id: '1', str: 'priority-enum.PRIMARY.str', sortRank: 0 });
  static readonly SECONDARY = this.addMember({ id: '2', str: 'priority-enum.SECONDARY.str', sortRank: 1 });
  static readonly UNKNOWN = this.addMember({ id: '-1', str: 'priority-enum.UNKNOWN.str', sortRank: 2 });

  /** The service sends numbers. */
  static override fromId(id?: string | number) {
    return this.findById(String(id)) ?? this.UNKNOWN;
  }

  override getLabel() {
    return 'priority-enum.label';
  }
}
