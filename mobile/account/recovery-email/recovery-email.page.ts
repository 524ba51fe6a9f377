import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { SecurityService } from '@common/backend/security.service';
import { CustomValidators } from '@common/core/custom-validators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { LoginService } from '@mobile/shell/login.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';

/** Sends a one-time password to the recovery address of a user who has lost the authenticator. */
@Component({
  selector: 'app-recovery-email',
  imports: [PAGE_PARTS, AccountFrameComponent, InputFieldComponent, ReactiveFormsModule],
  template: `
    <app-account-frame [name]="pageName">
      <app-page-header title="recovery-email.header" />
      <p class="description">{{ 'recovery-email.description' | translate }}</p>
      <app-input-field
        [id]="pageName + '-email-input-field'"
        label="recovery-email.label-email"
        inputmode="email"
        autocomplete="email"
        [maxCount]="emailMaxLength"
        [errorMsg]="getEmailErrorStr(email.errors)"
        [formControl]="email"
      />
      <app-button-square
        [id]="pageName + '-primary-button'"
        type="primary"
        title="recovery-email.button-label"
        [disabled]="email.invalid"
        (buttonClick)="continue()"
      />
    </app-account-frame>
  `,
})
export class RecoveryEmailPage {
  private readonly loginService = inject(LoginService);
  private readonly securityService = inject(SecurityService);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);

  protected readonly pageName = 'app-recovery-email';
  protected readonly emailMaxLength = CustomValidators.EMAIL_MAX_LENGTH;
  protected readonly getEmailErrorStr = CustomValidators.getEmailErrorStr;
  protected readonly email = new FormControl('', {
    nonNullable: true,
    validators: CustomValidators.getEmailValidation(),
  });
  private isContinuing = false;

  /** Opens the next page without waiting for the response: an error would reveal that the address isn't registered. */
  protected async continue() {
    if (this.isContinuing) return;
    this.isContinuing = true;
    this.securityService
      .mfaLost(this.loginService.username ?? '', this.email.value)
      .subscribe({ error: error => this.logger.error(describeError(error)) });
    await this.navController.navigateForward('/one-time-password-email');
    this.isContinuing = false;
  }
}
