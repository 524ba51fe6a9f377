import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { SecurityService } from '@common/backend/security.service';
import { SsoErrorEnum } from '@common/backend/sso-error-enum';
import { CustomValidators } from '@common/core/custom-validators';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../../../blocks/page-parts';
import { AccountFrameComponent } from '../../../account-frame.component';
import { MFA_SET_UP, MfaSetUpService } from '../mfa-set-up.service';
import { SECURITY_ADDRESS, SECURITY_HEADER } from '../security-address';

/**
 * First step of setting up multi-factor authentication: if the password is correct, the sign-on service returns a key
 * for the authenticator app.
 */
@Component({
  selector: 'app-validate-password',
  imports: [PAGE_PARTS, AccountFrameComponent, FormsModule, InputFieldComponent],
  providers: [MFA_SET_UP],
  template: `
    <app-account-frame name="validate-password-page" [headerOptions]="header">
      <app-page-header title="account-security.validate-password.header" />
      <p class="description">{{ 'account-security.validate-password.description' | translate }}</p>
      <app-input-field
        label="account-security.validate-password.label-password"
        type="password"
        autocomplete="current-password"
        [maxCount]="passwordMaxLength"
        [errorMsg]="errorMessage"
        [(ngModel)]="password"
      />
      <app-button-square
        page-foot
        type="primary"
        title="account-security.validate-password.button-label"
        [disabled]="!password || validating"
        (buttonClick)="validate()"
      />
    </app-account-frame>
  `,
})
export class ValidatePasswordPage {
  private readonly logger = inject(Logger);
  private readonly navController = inject(NavController);
  private readonly screen = injectScreenVisibility();
  private readonly securityService = inject(SecurityService);
  private readonly setUp = inject(MfaSetUpService);

  protected readonly header = SECURITY_HEADER;
  protected readonly passwordMaxLength = CustomValidators.PASSWORD_MAX_LENGTH;
  protected password = '';
  protected errorMessage = '';
  protected validating = false;

  ionViewDidLeave() {
    this.errorMessage = '';
  }

  /** Sends one request at a time: a second one would return another key and invalidate the first. */
  protected async validate() {
    if (!this.password || this.validating) return;
    this.validating = true;
    try {
      const { key } = await firstValueFrom(
        this.securityService.enrollMfa(this.securityService.getCurrentUser(), this.password),
      );
      this.setUp.authenticatorKey = key;
      if (this.screen.isVisible) await this.navController.navigateForward(`${SECURITY_ADDRESS}/recovery-email-address`);
    } catch (error) {
      if (this.securityService.getSSOErrorEnumValue(error) === SsoErrorEnum.MFA_ALREADY_ENROLLED) {
        this.logger.error(`Two-factor authentication can't be set up: ${SsoErrorEnum.MFA_ALREADY_ENROLLED}`);
        if (this.screen.isVisible) await this.navController.navigateBack(SECURITY_ADDRESS);
      } else {
        this.errorMessage = 'account-security.validate-password.wrong-password';
      }
    } finally {
      this.validating = false;
    }
  }
}
