import { NotificationMediumTypeEnum } from './notification-medium-type-enum';
import { NotificationSettingEnum } from './notification-setting-enum';

/** How the user is notified of one kind of event: on the phone, by e-mail, or both. */
export class NotificationSetting {
  constructor(
    readonly notificationSettingsEnum: NotificationSettingEnum,
    readonly enabledNotificationMediumEnums = new Set<NotificationMediumTypeEnum>(),
  ) {}

  static fromFlags(kind: NotificationSettingEnum, isMobileEnabled = false, isEmailEnabled = false) {
    const setting = new NotificationSetting(kind);
    setting.isMobileEnabled = isMobileEnabled;
    setting.isEmailEnabled = isEmailEnabled;
    return setting;
  }

  get isMobileEnabled() {
    return this.enabledNotificationMediumEnums.has(NotificationMediumTypeEnum.MOBILE);
  }

  set isMobileEnabled(isEnabled: boolean) {
    this.enable(NotificationMediumTypeEnum.MOBILE, isEnabled);
  }

  get isEmailEnabled() {
    return this.enabledNotificationMediumEnums.has(NotificationMediumTypeEnum.EMAIL);
  }

  set isEmailEnabled(isEnabled: boolean) {
    this.enable(NotificationMediumTypeEnum.EMAIL, isEnabled);
  }

  private enable(medium: NotificationMediumTypeEnum, isEnabled: boolean) {
    if (isEnabled) this.enabledNotificationMediumEnums.add(medium);
    else this.enabledNotificationMediumEnums.delete(medium);
  }
}
