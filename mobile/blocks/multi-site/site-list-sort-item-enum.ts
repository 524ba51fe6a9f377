import type { Compare } from '@common/core/comparators';
import { EnumBase } from '@common/core/enum-base';

/** Sort orders of the site list and the domain list. */
export class SiteListSortItemEnum extends EnumBase {
  static readonly members: SiteListSortItemEnum[] = [];
  static readonly GOOD_HEALTH_SCORE = this.addMember({
    id: 'goodScore',
    str: 'site-list-sort-item-enum.GOOD_HEALTH_SCORE.str',
  });
  static readonly POOR_HEALTH_SCORE = this.addMember({
    id: 'poorScore',
    str: 'site-list-sort-item-enum.POOR_HEALTH_SCORE.str',
  });
  static readonly ASCENDING_NAME = this.addMember({
    id: 'ascendingName',
    str: 'site-list-sort-item-enum.ASCENDING_NAME.str',
  });
  static readonly DESCENDING_NAME = this.addMember({
    id: 'descendingName',
    str: 'site-list-sort-item-enum.DESCENDING_NAME.str',
  });

  static readonly fallback = this.GOOD_HEALTH_SCORE;

  /**
   * Returns the comparator of this order. `byHealth` has to sort the poorest health first, and `byName` alphabetically.
   */
  getOrder<T>(byHealth: Compare<T>, byName: Compare<T>): Compare<T> {
    const { ASCENDING_NAME, DESCENDING_NAME, GOOD_HEALTH_SCORE } = SiteListSortItemEnum;
    const compare = this === ASCENDING_NAME || this === DESCENDING_NAME ? byName : byHealth;
    return this === DESCENDING_NAME || this === GOOD_HEALTH_SCORE ? (a, b) => compare(b, a) : compare;
  }
}
