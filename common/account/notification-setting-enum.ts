import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface NotificationSettingRecord extends EnumRecord {
  /** The prefix of the event's flags in the REST API, such as `watchlist` in `watchlistEmailNotificationsEnabled`. */
  flag: string;
}

/** Kinds of events that users can be notified of. */
export class NotificationSettingEnum extends EnumBase<NotificationSettingRecord> {
  static readonly members: NotificationSettingEnum[] = [];
  static readonly CONNECTION_PROBLEM = this.addRanked({
    id: 'connectionProblem',
    flag: 'connectionProblem',
    ...texts('CONNECTION_PROBLEM'),
  });
  static readonly DEVICE_PROBLEM = this.addRanked({
    id: 'deviceProblemEnabled',
    flag: 'deviceProblem',
    ...texts('DEVICE_PROBLEM'),
  });
  static readonly DEVICE_CAPACITY = this.addRanked({
    id: 'deviceCapacityEnabled',
    flag: 'deviceOverload',
    ...texts('DEVICE_CAPACITY'),
  });
  static readonly WATCHLIST = this.addRanked({ id: 'watchlistEnabled', flag: 'watchlist', ...texts('WATCHLIST') });
  static readonly NEW_SOFTWARE_AVAILABLE = this.addRanked({
    id: 'newSoftwareAvailableEnabled',
    flag: 'newSoftware',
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
