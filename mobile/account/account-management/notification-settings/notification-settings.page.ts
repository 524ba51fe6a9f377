import { Component, inject } from '@angular/core';
import { NotificationMediumTypeEnum } from '@common/account/notification-medium-type-enum';
import { NotificationSetting } from '@common/account/notification-setting';
import { NotificationSettingEnum } from '@common/account/notification-setting-enum';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { SavedAtOnce } from '@mobile/shell/saved-at-once';
import { injectShownScreen } from '@mobile/shell/shown-screen';
import { map } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

interface Choices {
  isRiseEnabled: boolean;
  isClearEnabled: boolean;
  settings: NotificationSetting[];
}

/** Of what the person is told, and how. Every change is saved at once. */
@Component({
  selector: 'app-notification-settings',
  imports: [PAGE_PARTS, ToggleBlockComponent],
  templateUrl: './notification-settings.page.html',
  styleUrl: './notification-settings.page.scss',
})
export class NotificationSettingsPage {
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly media = NotificationMediumTypeEnum;
  protected readonly choices = new SavedAtOnce<Choices>(choices =>
    this.usersDatasource.update(this.toUser(choices)).pipe(map(user => this.toChoices(user))),
  );
  /** As the service holds it. */
  private user?: UserProfile;
  protected readonly reading = injectShownScreen().readOnce(
    () => this.usersDatasource.getOnce(),
    ({ user }) => (this.choices.stored = this.toChoices(user)),
  );

  protected choose(choice: Partial<Choices>) {
    this.choices.change({ ...this.choices.value!, ...choice });
  }

  protected chooseMedia(kind: NotificationSettingEnum, isMobileEnabled: boolean, isEmailEnabled: boolean) {
    const changed = NotificationSetting.fromFlags(kind, isMobileEnabled, isEmailEnabled);
    this.choose({
      settings: this.choices.value!.settings.map(setting =>
        setting.notificationSettingsEnum === kind ? changed : setting,
      ),
    });
  }

  /** The kinds go as stored while nothing is notified. */
  private toUser({ isRiseEnabled, isClearEnabled, settings }: Choices): UserProfile {
    const changes = { notificationsOnRiseEnabled: isRiseEnabled, notificationsOnClearEnabled: isClearEnabled };
    return Object.assign(
      new UserProfile(),
      this.user,
      changes,
      (isRiseEnabled || isClearEnabled) && { notificationSettingsMapping: settings },
    );
  }

  private toChoices(user: UserProfile): Choices {
    this.user = user;
    return {
      isRiseEnabled: !!user.notificationsOnRiseEnabled,
      isClearEnabled: !!user.notificationsOnClearEnabled,
      settings: user.notificationSettingsMapping ?? [],
    };
  }
}
