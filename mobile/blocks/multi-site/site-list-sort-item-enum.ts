import { EnumBase } from '@common/core/enum-base';

/** In which order the list stands. */
export class SiteListSortItemEnum extends EnumBase {
  static readonly members: SiteListSortItemEnum[] = [];
  static readonly GOOD_HEALTH_SCORE = this.addMember({ id: 'goodScore', str: 'site-list-sort-item-enum.GOOD_HEALTH_SCORE.str' });
  static readonly POOR_HEALTH_SCORE = this.addMember({ id: 'poorScore', str: 'site-list-sort-item-enum.POOR_HEALTH_SCORE.str' });
  static readonly ASCENDING_NAME = this.addMember({ id: 'ascendingName', str: 'site-list-sort-item-enum.ASCENDING_NAME.str' });
  static readonly DESCENDING_NAME = this.addMember({ id: 'descendingName', str: 'site-list-sort-item-enum.DESCENDING_NAME.str' });

  static fromId(id?: string) {
    return this.findById(id) ?? this.GOOD_HEALTH_SCORE;
  }
}
