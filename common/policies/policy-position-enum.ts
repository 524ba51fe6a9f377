import { EnumBase } from '@common/core/enum-base';

/** The position of a new policy relative to an existing one. */
export class PolicyPositionEnum extends EnumBase {
  static readonly members: PolicyPositionEnum[] = [];
  static readonly HIGHER = this.addRanked({ id: 'before', str: 'position-enum.HIGHER.str' });
  static readonly LOWER = this.addRanked({ id: 'after', str: 'position-enum.LOWER.str' });
}
