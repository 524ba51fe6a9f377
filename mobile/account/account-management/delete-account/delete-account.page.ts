import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TessupClientService } from '@common/account/tessup-client.service';
import { UsersDatasource } from '@common/account/users.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';
import { PopoverContent } from '@mobile/blocks/popups.component';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { AccountFrameComponent } from '../../account-frame.component';
import { CodeConfirmationComponent } from './code-confirmation.component';

@Component({
  selector: 'app-delete-account',
  imports: [AccountFrameComponent, ButtonSquareComponent, CheckboxBlockComponent, FormsModule, TranslatePipe],
  template: `
    <app-account-frame
      name="delete-account-page"
      [headerOptions]="{ headerTitleKey: 'delete-account.title', backButtonDefaultHref: '/account-management' }"
    >
      <i aria-hidden="true" class="alert qv-alert health-severity-poor"></i>
      <h1 class="health-severity-poor">{{ 'delete-account.alert-title' | translate }}</h1>
      @for (text of $any('delete-account.description' | translate); track $index) {
        <p class="description">{{ text }}</p>
      }
      <div page-foot>
        <app-checkbox-block
          class="bare-row"
          label="delete-account.delete-account-checkbox-label"
          [(ngModel)]="deleteCheck"
        />
        <app-button-square
          type="primary"
          title="delete-account.delete-account-button"
          [disabled]="!deleteCheck || !canDeleteAccount || deleting"
          (buttonClick)="confirm()"
        />
      </div>
    </app-account-frame>
  `,
  styles: `
    .alert {
      margin-top: var(--qv-space-4);
      font-size: 3rem;
      text-align: center;
    }
    h1 {
      margin-block: var(--qv-space-3) var(--qv-space-5);
      text-align: center;
    }
    .description {
      margin-bottom: var(--qv-space-4);
    }
  `,
})
export class DeleteAccountPage {
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly tessupClientService = inject(TessupClientService);
  private readonly usersDatasource = inject(UsersDatasource);

  protected deleteCheck = false;
  protected canDeleteAccount = false;
  protected deleting = false;

  /**
   * Leaves the page if the user may not delete the account. The menu hides the page in this case, but a link can still
   * open it.
   */
  constructor() {
    this.usersDatasource.getOnceRecent().subscribe({
      next: ({ user }) => {
        this.canDeleteAccount = user.canDeleteAccount();
        if (!this.canDeleteAccount) void this.navController.navigateBack('/account-management');
      },
      error: () => undefined,
    });
  }

  protected async confirm() {
    const popoverContent: PopoverContent = {
      descriptionMaxHeight: 300,
      buttonItems: [
        { id: 'code-confirmation-cancel', text: 'popup-confirm.button-cancel' },
        { id: 'code-confirmation-delete', text: 'popup-confirm.button-delete', handler: () => this.deleteAccount() },
      ],
    };
    const popover = await this.popoverController.create({
      component: CodeConfirmationComponent,
      componentProps: { popoverContent },
      cssClass: 'centered-popover',
    });
    await popover.present();
  }

  private deleteAccount() {
    this.deleting = true;
    // closes when the login page opens
    void this.loadingSpinnerService.present();
    this.usersDatasource.delete().subscribe({
      next: () => this.tessupClientService.logout().subscribe(() => void this.navController.navigateRoot('/login')),
      error: () => {
        this.deleting = false;
        void this.loadingSpinnerService.dismiss();
      },
    });
  }
}
