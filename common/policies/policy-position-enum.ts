import { EnumBase } from '@common/core/enum-base';

/** Where a new policy goes, seen from one that is there. */
export class PolicyPositionEnum extends EnumBase {
  static readonly members: PolicyPositionEnum[] = [];
  static readonly HIGHER = this.addMember({ id: 'before', str: 'position-enum.HIGHER.str', sortRank: 0 });
  static readonly LOWER = this.addMember({ id: 'after', str: 'position-enum.LOWER.str', sortRank: 1 });
}
