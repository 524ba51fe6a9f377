import { Component, inject } from '@angular/core';
import { TessupClientService } from '@common/account/tessup-client.service';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { AppLocale } from '@common/core/app-locale';
import { NavController } from '@ionic/angular/nav-controller';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The menu of all settings that belong to the user, not to a site. */
@Component({
  selector: 'app-account-management',
  imports: [PAGE_PARTS, LinkItemBlockComponent],
  templateUrl: './account-management.page.html',
})
export class AccountManagementPage {
  private readonly navController = inject(NavController);
  private readonly tessupClientService = inject(TessupClientService);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);

  protected readonly email = this.tessupClientService.getUsername();
  protected user?: UserProfile;
  protected canDeleteAccount = false;

  constructor() {
    // Use the cached user if possible: a menu entry that appears late would move the others.
    inject(UsersDatasource)
      .getOnceRecent()
      .subscribe({
        next: ({ user }) => {
          this.user = user;
          this.canDeleteAccount = user.canDeleteAccount();
        },
        error: () => undefined,
      });
  }

  /**
   * Returns the name of the current language. It is displayed next to the link to the profile, so that users who can't
   * read this language find the setting.
   */
  protected getLanguage() {
    return AppLocale.getPreferredLanguage().getStr();
  }

  /**
   * Signs out. A spinner covers the page until the login screen opens, because nothing here works after signing out.
   */
  protected async signOut() {
    await this.loadingSpinnerService.present();
    this.tessupClientService.logout().subscribe(() => void this.navController.navigateRoot('/login'));
  }
}
