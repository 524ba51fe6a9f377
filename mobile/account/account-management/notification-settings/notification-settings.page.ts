import { Component, inject } from '@angular/core';
import { NotificationMediumTypeEnum } from '@common/account/notification-medium-type-enum';
import { NotificationSetting } from '@common/account/notification-setting';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { PendingStateComponent } from '@mobile/blocks/pending-state.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, Subscription, tap, timer } from 'rxjs';

/** Of what the person is told, and how. Every change is saved at once. */
@Component({
  selector: 'app-notification-settings',
  imports: [
    HeaderComponent,
    IonContent,
    IonHeader,
    IonList,
    PendingStateComponent,
    SectionSeparatorComponent,
    ToggleBlockComponent,
    TranslatePipe,
  ],
  templateUrl: './notification-settings.page.html',
  styleUrl: './notification-settings.page.scss',
})
export class NotificationSettingsPage {
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly media = NotificationMediumTypeEnum;
  /** As the service holds it. */
  protected user?: UserProfile;
  protected hasFailed = false;
  protected isRiseEnabled = false;
  protected isClearEnabled = false;
  protected settings: NotificationSetting[] = [];
  private saving?: Subscription;

  constructor() {
    this.read();
  }

  protected get areNotificationsEnabled() {
    return this.isRiseEnabled || this.isClearEnabled;
  }

  protected read() {
    this.hasFailed = false;
    this.usersDatasource.getOnce().subscribe({
      next: ({ user }) => {
        this.user = user;
        this.showStoredSwitches();
        this.showStoredSettings();
      },
      error: () => (this.hasFailed = true),
    });
  }

  /** A newer change holds: what an older one brings back is not heard any more. */
  protected save() {
    this.saving?.unsubscribe();
    this.saving = this.usersDatasource
      .update(this.changedUser())
      .pipe(
        tap(user => (this.user = user)),
        catchError(() => timer(NotificationDisplayService.DATA_REFRESH_DELAY).pipe(tap(() => this.showStoredSwitches()))),
      )
      .subscribe(() => this.showStoredSettings());
  }

  private changedUser(): UserProfile {
    const changes = { notificationsOnRiseEnabled: this.isRiseEnabled, notificationsOnClearEnabled: this.isClearEnabled };
    return Object.assign(new UserProfile(), this.user, changes, this.areNotificationsEnabled && { notificationSettingsMapping: this.settings });
  }

  private showStoredSwitches() {
    this.isRiseEnabled = !!this.user?.notificationsOnRiseEnabled;
    this.isClearEnabled = !!this.user?.notificationsOnClearEnabled;
  }

  private showStoredSettings() {
    this.settings = (this.user?.notificationSettingsMapping ?? []).map(({ notificationSettingsEnum, isMobileEnabled, isEmailEnabled }) =>
      NotificationSetting.fromFlags(notificationSettingsEnum, isMobileEnabled, isEmailEnabled),
    );
  }
}
