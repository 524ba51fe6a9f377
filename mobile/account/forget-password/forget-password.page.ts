import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TessupClientService } from '@common/account/tessup-client.service';
import { SecurityService } from '@common/backend/security.service';
import { AuthenticationFlowEnum } from '@common/backend/sso-error-enum';
import { CustomValidators } from '@common/core/custom-validators';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { LoginService } from '@mobile/shell/login.service';
import { ThemingService } from '@mobile/shell/theming.service';
import { firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';

const PAUSE_BETWEEN_REQUESTS_MS = 3_000;

/** Sends an e-mail with a link for resetting the password. Never reveals whether the address has an account. */
@Component({
  selector: 'app-forget-password',
  imports: [PAGE_PARTS, AccountFrameComponent, InputFieldComponent, ReactiveFormsModule],
  template: `
    <app-account-frame name="forgot-password-page">
      <app-page-header title="forgot-password.title" />
      <p class="description">{{ 'forgot-password.text-email' | translate }}</p>
      <app-input-field
        id="forgot-password-email-input-field"
        label="forgot-password.label-email"
        inputmode="email"
        autocomplete="username"
        [maxCount]="emailMaxLength"
        [errorMsg]="getEmailErrorStr(emailControl.errors)"
        [formControl]="emailControl"
      />
      <p class="description">{{ 'forgot-password.text-reset' | translate }}</p>
      @if (error) {
        <p class="message health-severity-poor" role="alert">{{ error }}</p>
      }
      @if (success) {
        <p class="message health-severity-good" role="status">{{ 'forgot-password.text-success' | translate }}</p>
      }
      <app-button-square
        id="forgot-password-reset-button-keyboard-shown"
        type="primary"
        title="forgot-password.button-reset"
        [disabled]="emailControl.invalid || inProgress"
        (buttonClick)="resetPassword()"
      />
    </app-account-frame>
  `,
})
export class ForgetPasswordPage {
  private readonly securityService = inject(SecurityService);
  private readonly tessupClientService = inject(TessupClientService);

  protected readonly emailMaxLength = CustomValidators.EMAIL_MAX_LENGTH;
  protected readonly getEmailErrorStr = CustomValidators.getEmailErrorStr;
  protected readonly emailControl = new FormControl(inject(LoginService).username ?? '', {
    nonNullable: true,
    validators: CustomValidators.getEmailValidation(),
  });
  protected error?: string;
  protected success = false;
  protected inProgress = false;

  constructor() {
    inject(ThemingService).enableDarkTheme();
  }

  protected async resetPassword() {
    if (this.emailControl.invalid || this.inProgress) return;
    this.error = undefined;
    this.inProgress = true;
    try {
      await firstValueFrom(this.tessupClientService.forgotPassword(this.emailControl.value));
    } catch (error) {
      this.error = this.securityService.translatedSSOErrorStr(error, AuthenticationFlowEnum.FORGOT_PASSWORD);
    }
    this.success = !this.error;
    setTimeout(() => (this.inProgress = false), PAUSE_BETWEEN_REQUESTS_MS);
  }
}
