import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface NotificationSettingRecord extends EnumRecord {
  /** Beginning of the names of its flags on the wire. */
  flag: string;
}

/** What a person can be notified of. */
export class NotificationSettingEnum extends EnumBase<NotificationSettingRecord> {
  static readonly members: NotificationSettingEnum[] = [];
  static readonly CONNECTION_PROBLEM = this.addMember({ id: 'connectionProblem', flag: 'connectionProblem', sortRank: 0, ...texts('CONNECTION_PROBLEM') });
  static readonly DEVICE_PROBLEM = this.addMember({ id: 'deviceProblemEnabled', flag: 'deviceProblem', sortRank: 1, ...texts('DEVICE_PROBLEM') });
  static readonly DEVICE_CAPACITY = this.addMember({ id: 'deviceCapacityEnabled', flag: 'deviceOverload', sortRank: 2, ...texts('DEVICE_CAPACITY') });
  static readonly WATCHLIST = this.addMember({ id: 'watchlistEnabled', flag: 'watchlist', sortRank: 3, ...texts('WATCHLIST') });
  static readonly NEW_SOFTWARE_AVAILABLE = this.addMember({
    id: 'newSoftwareAvailableEnabled',
    flag: 'newSoftware',
    sortRank: 4,
    ...texts('NEW_SOFTWARE_AVAILABLE'),
  });

  get mobileFlag() {
    return `${this.memberItem.flag}MobileNotificationsEnabled`;
  }

  get emailFlag() {
    return `${this.memberItem.flag}EmailNotificationsEnabled`;
  }
}

function texts(member: string) {
  return textKeys(`notification-setting-enum.${member}`, 'str', 'label', 'description');
}
