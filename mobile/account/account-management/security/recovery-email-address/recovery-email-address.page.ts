import { Component, inject } from '@angular/core';
import { ConfirmationEmailFormGroupService } from '@common/account/confirmation-email-form-group.service';
import { NavController } from '@ionic/angular/nav-controller';

import { PAGE_PARTS } from '../../../../blocks/page-parts';
import { AccountFrameComponent } from '../../../account-frame.component';
import { ConfirmationEmailFieldsComponent } from '../confirmation-email-fields.component';
import { MFA_SET_UP, MfaSetUpService } from '../mfa-set-up.service';
import { SECURITY_ADDRESS, SECURITY_HEADER } from '../security-address';

/**
 * Second step of setting up multi-factor authentication: asks for a recovery e-mail address. The address is sent with
 * the last step, when a one-time password has proved that the authenticator app has the key.
 */
@Component({
  selector: 'app-recovery-email-address',
  imports: [PAGE_PARTS, AccountFrameComponent, ConfirmationEmailFieldsComponent],
  providers: [ConfirmationEmailFormGroupService, MFA_SET_UP],
  template: `
    <app-account-frame name="recovery-email-address-page" [headerOptions]="header">
      <app-page-header title="account-security.recovery-email-address.header" />
      <p class="description">{{ 'account-security.recovery-email-address.description' | translate }}</p>
      <app-confirmation-email-fields
        label="account-security.recovery-email-address.placeholder-recovery-email"
        confirmationLabel="account-security.recovery-email-address.placeholder-recovery-confirmation-email"
      />
      <app-button-square
        page-foot
        type="primary"
        title="global-common.continue"
        [disabled]="form.invalid"
        (buttonClick)="continue()"
      />
    </app-account-frame>
  `,
})
export class RecoveryEmailAddressPage {
  private readonly navController = inject(NavController);
  private readonly setUp = inject(MfaSetUpService);

  protected readonly form = inject(ConfirmationEmailFormGroupService).formGroup;
  protected readonly header = SECURITY_HEADER;

  protected continue() {
    if (this.form.invalid) return;
    this.setUp.recoveryEmail = this.form.controls.email.value;
    void this.navController.navigateForward(`${SECURITY_ADDRESS}/authenticator-key`);
  }
}
