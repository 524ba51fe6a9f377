import { Component, inject } from '@angular/core';
import { NotificationMediumTypeEnum } from '@common/account/notification-medium-type-enum';
import { NotificationSetting } from '@common/account/notification-setting';
import { NotificationSettingEnum } from '@common/account/notification-setting-enum';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';

import { PAGE_PARTS } from '../../../blocks/page-parts';

/** Which notifications the user receives, and how. Saves each change immediately. */
@Component({
  selector: 'app-notification-settings',
  imports: [PAGE_PARTS, ToggleBlockComponent],
  templateUrl: './notification-settings.page.html',
  styleUrl: './notification-settings.page.scss',
})
export class NotificationSettingsPage {
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly media = NotificationMediumTypeEnum;
  private readonly profile = reuseWhileSaving(
    'notification settings',
    () => new SaveOnChange<UserProfile>(user => this.usersDatasource.update(user)),
  );
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.usersDatasource.getOnce(),
    ({ user }) => (this.profile.stored = user),
  );

  protected get user() {
    return this.profile.value;
  }

  protected change({
    isRiseEnabled = !!this.user?.notificationsOnRiseEnabled,
    isClearEnabled = !!this.user?.notificationsOnClearEnabled,
  }) {
    this.save({ notificationsOnRiseEnabled: isRiseEnabled, notificationsOnClearEnabled: isClearEnabled });
  }

  protected changeMedia(kind: NotificationSettingEnum, isMobileEnabled: boolean, isEmailEnabled: boolean) {
    const changed = NotificationSetting.fromFlags(kind, isMobileEnabled, isEmailEnabled);
    this.save({
      notificationSettingsMapping: this.user?.notificationSettingsMapping.map(setting =>
        setting.notificationSettingsEnum === kind ? changed : setting,
      ),
    });
  }

  private save(changes: Partial<UserProfile>) {
    this.profile.change(Object.assign(copyToEdit(this.user!), changes));
  }
}
