import { Component, inject } from '@angular/core';
import { ConfirmationEmailFormGroupService } from '@common/account/confirmation-email-form-group.service';
import { UsersDatasource } from '@common/account/users.datasource';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { NavController } from '@ionic/angular/nav-controller';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../../../blocks/page-parts';
import { AccountFrameComponent } from '../../../account-frame.component';
import { ConfirmationEmailFieldsComponent } from '../confirmation-email-fields.component';
import { SECURITY_ADDRESS, SECURITY_HEADER } from '../security-address';

@Component({
  selector: 'app-change-recovery-email-address',
  imports: [PAGE_PARTS, AccountFrameComponent, ConfirmationEmailFieldsComponent, StaticFieldComponent],
  providers: [ConfirmationEmailFormGroupService],
  template: `
    <app-account-frame name="change-recovery-email-address-page" [headerOptions]="header">
      <app-page-header title="account-security.change-recovery-email-address.header" />
      <p class="description">{{ 'account-security.change-recovery-email-address.description' | translate }}</p>
      <app-static-field
        class="bare-row"
        label="account-security.change-recovery-email-address.label-current"
        [text]="currentRecoveryEmail"
      />
      <app-confirmation-email-fields
        label="account-security.change-recovery-email-address.placeholder-recovery-email"
        confirmationLabel="account-security.change-recovery-email-address.placeholder-recovery-confirmation-email"
      />
      <app-button-square
        page-foot
        type="primary"
        title="account-security.change-recovery-email-address.button-label"
        [disabled]="form.invalid || saving"
        (buttonClick)="save()"
      />
    </app-account-frame>
  `,
})
export class ChangeRecoveryEmailAddressPage {
  private readonly navController = inject(NavController);
  private readonly screen = injectScreenVisibility();
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly form = inject(ConfirmationEmailFormGroupService).formGroup;
  protected readonly header = SECURITY_HEADER;
  protected currentRecoveryEmail = inject(SecurityService).getAccessTokenData()?.recoveryMail ?? '';
  protected saving = false;

  constructor() {
    this.usersDatasource
      .getOnce()
      .subscribe({ next: ({ user }) => (this.currentRecoveryEmail = user.recoveryEmail), error: () => undefined });
  }

  protected async save() {
    if (this.form.invalid || this.saving) return;
    this.saving = true;
    try {
      await firstValueFrom(this.usersDatasource.update({ recoveryEmail: this.form.controls.email.value }));
      this.notificationDisplayService.showNotification({
        messageKey: 'account-security.change-recovery-email-address.toast-success',
        delayedHide: true,
      });
      if (this.screen.isVisible) await this.navController.navigateBack(SECURITY_ADDRESS);
    } catch {
      // the error message is already displayed
    } finally {
      this.saving = false;
    }
  }
}
