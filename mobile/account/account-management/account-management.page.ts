import { Component, inject } from '@angular/core';
import { TessupClientService } from '@common/account/tessup-client.service';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { AppLocale } from '@common/core/app-locale';
import { NavController } from '@ionic/angular/nav-controller';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The menu of everything that concerns the person rather than a site. */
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
    // known since the start as a rule, so that no entry comes in later and moves the others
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

  /** Stands beside the link to the page where it can be changed, so that somebody who can't read it finds the way. */
  protected getLanguage() {
    return AppLocale.getPreferredLanguage().getStr();
  }

  /** The spinner goes with the page. Until then nothing else here can be opened: nobody is signed in any more. */
  protected async signOut() {
    await this.loadingSpinnerService.present();
    this.tessupClientService.logout().subscribe(() => void this.navController.navigateRoot('/login'));
  }
}
