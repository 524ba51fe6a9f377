import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface InstallationDelayRecord extends EnumRecord {
  days: number;
}

const WEEKS = 'global-formatting.duration.weeks';

/** How long new software waits before it is installed by itself. */
export class InstallationDelayEnum extends EnumBase<InstallationDelayRecord> {
  static readonly members: InstallationDelayEnum[] = [];
  static readonly NO_DELAY = this.addMember({ id: 'nodelay', days: 0, str: 'installation-delay-enum.NO_DELAY.str', sortRank: 0 });
  static readonly TIME_1_WEEK = this.addMember({ id: '1week', days: 7, str: '1', pluralMapping: `${WEEKS}.=1`, sortRank: 1 });
  static readonly TIME_2_WEEKS = this.addMember({ id: '2weeks', days: 14, str: '2', pluralMapping: `${WEEKS}.other`, sortRank: 2 });
  static readonly TIME_3_WEEKS = this.addMember({ id: '3weeks', days: 21, str: '3', pluralMapping: `${WEEKS}.other`, sortRank: 3 });
  static readonly TIME_4_WEEKS = this.addMember({ id: '4weeks', days: 28, str: '4', pluralMapping: `${WEEKS}.other`, sortRank: 4 });

  static readonly usual = this.TIME_1_WEEK;

  static fromValue(days?: number) {
    return this.members.find(member => member.getValue() === days) ?? this.TIME_1_WEEK;
  }

  static getAscendingMembers() {
    return this.members.toSorted((a, b) => a.compareTo(b));
  }

  /** In days. */
  getValue() {
    return this.memberItem.days;
  }
}
