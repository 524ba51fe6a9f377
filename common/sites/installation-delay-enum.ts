import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface InstallationDelayRecord extends EnumRecord {
  days: number;
}

const WEEKS = 'global-formatting.duration.weeks';

/** How long a new software version waits before it is installed automatically. */
export class InstallationDelayEnum extends EnumBase<InstallationDelayRecord> {
  static readonly members: InstallationDelayEnum[] = [];
  static readonly NO_DELAY = this.addRanked({ id: 'nodelay', days: 0, str: 'installation-delay-enum.NO_DELAY.str' });
  static readonly TIME_1_WEEK = this.addRanked({ id: '1week', days: 7, str: '1', pluralMapping: `${WEEKS}.=1` });
  static readonly TIME_2_WEEKS = this.addRanked({ id: '2weeks', days: 14, str: '2', pluralMapping: `${WEEKS}.other` });
  static readonly TIME_3_WEEKS = this.addRanked({ id: '3weeks', days: 21, str: '3', pluralMapping: `${WEEKS}.other` });
  static readonly TIME_4_WEEKS = this.addRanked({ id: '4weeks', days: 28, str: '4', pluralMapping: `${WEEKS}.other` });

  static readonly fallback = this.TIME_1_WEEK;

  static fromValue(days?: number) {
    return this.members.find(member => member.getValue() === days) ?? this.TIME_1_WEEK;
  }

  static getAscendingMembers() {
    return this.members.toSorted((a, b) => a.compareTo(b));
  }

  /** Returns the delay in days. */
  getValue() {
    return this.memberItem.days;
  }
}
