import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { AuthenticationFlowEnum, SSO_ERROR_TEXTS, SsoErrorEnum } from '@common/backend/sso-error-enum';
import { CustomValidators } from '@common/core/custom-validators';
import type { FormattedText } from '@common/core/formatted-text';
import { NavController } from '@ionic/angular/nav-controller';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { firstValueFrom } from 'rxjs';

import { AccountFrameComponent } from '../../../account-frame.component';
import { MfaStateService } from '../mfa-state.service';
import { SECURITY_ADDRESS, SECURITY_HEADER } from '../security-address';

const WRONG_PASSWORD = 'wrongPassword';

@Component({
  selector: 'app-disable-mfa',
  imports: [
    AccountFrameComponent,
    ButtonSquareComponent,
    FormattedTextComponent,
    InputFieldComponent,
    PageHeaderComponent,
    ReactiveFormsModule,
  ],
  template: `
    <app-account-frame name="disable-mfa-page" [headerOptions]="header">
      <app-page-header title="account-security.option-menu.disable-mfa" />
      @if (description) {
        <p class="description"><app-formatted-text [text]="description" /></p>
      }
      <app-input-field
        label="account-security.disable-mfa.label-current-password"
        type="password"
        autocomplete="current-password"
        [maxCount]="passwordMaxLength"
        [errorMsg]="passwordError()"
        [formControl]="password"
      />
      <app-button-square
        page-foot
        type="primary"
        title="account-security.option-menu.disable-mfa"
        [disabled]="password.invalid || disablingMfa"
        (buttonClick)="disable()"
      />
    </app-account-frame>
  `,
})
export class DisableMfaPage {
  private readonly navController = inject(NavController);
  private readonly screen = injectScreenVisibility();
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly securityService = inject(SecurityService);
  private readonly mfaState = inject(MfaStateService);
  private readonly usersDatasource = inject(UsersDatasource);
  private user?: UserProfile;

  protected readonly header = SECURITY_HEADER;
  protected readonly passwordMaxLength = CustomValidators.PASSWORD_MAX_LENGTH;
  protected readonly password = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.maxLength(this.passwordMaxLength)],
  });
  protected description?: FormattedText;
  protected disablingMfa = false;

  constructor() {
    this.screen.readOnEntry(
      () => this.usersDatasource.getOnce(),
      ({ user }) => {
        this.user = user;
        this.description = {
          textTemplate: 'account-security.disable-mfa.description',
          replace: { email: { text: user.email, className: 'text-bold' } },
        };
      },
    );
  }

  protected passwordError() {
    const { errors } = this.password;
    return errors?.[WRONG_PASSWORD]
      ? 'account-security.disable-mfa.error-current-password'
      : CustomValidators.getPasswordErrorStr(errors);
  }

  protected async disable() {
    if (this.password.invalid || this.disablingMfa) return;
    this.disablingMfa = true;
    try {
      if (!(await this.isPasswordRight())) return;
      await firstValueFrom(this.usersDatasource.update({ isMfaEnabled: false }));
      this.mfaState.isEnabled.set(false);
      this.notificationDisplayService.showNotification({
        messageKey: 'account-security.toast-disabled',
        delayedHide: true,
      });
      if (this.screen.isVisible) await this.navController.navigateBack(SECURITY_ADDRESS);
    } catch {
      // the error message is already displayed
    } finally {
      this.disablingMfa = false;
    }
  }

  /**
   * Checks the password. The sign-on service has no request for that, so this requests a new authenticator key: the
   * service first checks the password, then refuses the key because MFA is already enabled.
   */
  private async isPasswordRight(): Promise<boolean> {
    try {
      await firstValueFrom(
        this.securityService.enrollMfa(this.user?.email ?? this.securityService.getCurrentUser(), this.password.value),
      );
      return true;
    } catch (error) {
      const reason = this.securityService.getSSOErrorEnumValue(error, AuthenticationFlowEnum.AUTHENTICATION);
      if (reason === SsoErrorEnum.MFA_ALREADY_ENROLLED && this.user?.isMfaEnabled) return true;
      if (reason === SsoErrorEnum.INVALID_CREDENTIALS) this.password.setErrors({ [WRONG_PASSWORD]: true });
      else
        this.notificationDisplayService.showNotification({
          messageKey: SSO_ERROR_TEXTS[reason] ?? 'global-common-errors.unexpected-system-error',
          delayedHide: true,
        });
      return false;
    }
  }
}
