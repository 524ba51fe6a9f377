import { CountryEnum } from '@common/core/country-enum';
import { EntityBase } from '@common/core/entity-base';
import { PreferredLanguageEnum } from '@common/core/preferred-language-enum';

import { NotificationSetting } from './notification-setting';
import { NotificationSettingEnum } from './notification-setting-enum';
import { ThemingModeEnum } from './theming-mode-enum';

export interface UserRecord {
  id?: string;
  email?: string;
  isMfaEnabled?: boolean;
  yorbId?: string;
  yorbSingleCustomerId?: string;
  recoveryEmail?: string;
  countryCode?: string;
  mapApiToken?: string;
  isCredentialManagedExternally?: boolean;
  notificationSettings?: Record<string, boolean | undefined>;
  themingMode?: string;
  preferredLanguage?: string;
}

/** The account settings of the signed-in user. */
export class UserProfile extends EntityBase {
  readonly email: string;
  readonly isMfaEnabled: boolean;
  readonly yorbId?: string;
  readonly yorbSingleCustomerId?: string;
  readonly recoveryEmail: string;
  readonly mapApiToken: string;
  readonly isCredentialManagedExternally: boolean;
  countryCode?: CountryEnum;
  themingMode: ThemingModeEnum;
  preferredLanguage?: PreferredLanguageEnum;
  notificationsOnRiseEnabled?: boolean;
  notificationsOnClearEnabled?: boolean;
  notificationSettingsMapping: NotificationSetting[] = [];

  constructor(record: UserRecord = {}) {
    super();
    this.id = record.id ?? '';
    this.email = record.email ?? '';
    this.isMfaEnabled = record.isMfaEnabled ?? false;
    this.yorbId = record.yorbId;
    this.yorbSingleCustomerId = record.yorbSingleCustomerId;
    this.recoveryEmail = record.recoveryEmail ?? '';
    this.mapApiToken = record.mapApiToken ?? '';
    this.isCredentialManagedExternally = record.isCredentialManagedExternally ?? false;
    const { countryCode, preferredLanguage, themingMode } = record;
    this.countryCode = CountryEnum.read(countryCode);
    this.themingMode = ThemingModeEnum.read(themingMode);
    this.preferredLanguage = PreferredLanguageEnum.read(preferredLanguage);

    const flags = record.notificationSettings;
    if (!flags) return;
    this.notificationsOnRiseEnabled = flags['notificationsOnRiseEnabled'] ?? true;
    this.notificationsOnClearEnabled = flags['notificationsOnClearEnabled'] ?? false;
    this.notificationSettingsMapping = NotificationSettingEnum.members.map(kind =>
      NotificationSetting.fromFlags(kind, flags[kind.mobileFlag], flags[kind.emailFlag]),
    );
  }

  getName() {
    return this.email;
  }

  /**
   * Whether the user manages the sites of several customers for a managing organisation. This application doesn't
   * support such users.
   */
  isYorbMultiCustomerUser() {
    return !!this.yorbId && !this.yorbSingleCustomerId;
  }

  isRegularOrSingleCustomerUser() {
    return !this.isYorbMultiCustomerUser();
  }

  /** `false` for users of a managing organisation, and for accounts with an external sign-in. */
  canDeleteAccount() {
    return !this.yorbId && !this.isCredentialManagedExternally;
  }

  notificationSettingsToApi(): Record<string, boolean | undefined> {
    const flags = this.notificationSettingsMapping.flatMap(
      ({ notificationSettingsEnum: kind, isMobileEnabled, isEmailEnabled }) => [
        [kind.mobileFlag, isMobileEnabled],
        [kind.emailFlag, isEmailEnabled],
      ],
    );
    return {
      ...Object.fromEntries(flags),
      notificationsOnRiseEnabled: this.notificationsOnRiseEnabled,
      notificationsOnClearEnabled: this.notificationsOnClearEnabled,
    };
  }

  prepareData() {
    return {
      notificationSettings: this.notificationSettingsToApi(),
      preferredLanguage: this.preferredLanguage?.getApiId(),
      themingMode: this.themingMode.getApiId(),
      countryCode: this.countryCode?.getApiId(),
    };
  }
}
