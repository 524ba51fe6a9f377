import { Component, inject, viewChildren } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TessupClientService } from '@common/account/tessup-client.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { AuthenticationFlowEnum } from '@common/backend/sso-error-enum';
import { CustomValidators, errorIf } from '@common/core/custom-validators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { AccountFrameComponent } from '../../account-frame.component';

const IDENTICAL = 'identicalPassword';

@Component({
  selector: 'app-create-password',
  imports: [PAGE_PARTS, AccountFrameComponent, InputFieldComponent, ReactiveFormsModule],
  templateUrl: './create-password.page.html',
})
export class CreatePasswordPage {
  private readonly keyboardService = inject(KeyboardService);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly securityService = inject(SecurityService);
  private readonly tessupClientService = inject(TessupClientService);
  private readonly translateService = inject(TranslateService);
  private readonly fields = viewChildren(InputFieldComponent);

  protected readonly form = new FormGroup({
    currentPasswordControl: new FormControl('', { nonNullable: true, validators: Validators.required }),
    newPasswordControl: new FormControl('', { nonNullable: true }),
  });
  protected readonly passwordMaxLength = CustomValidators.PASSWORD_MAX_LENGTH;
  protected message?: { text: string; style: 'good' | 'poor' };
  protected changingPassword = false;

  constructor() {
    const { currentPasswordControl, newPasswordControl } = this.form.controls;
    CustomValidators.setPasswordValidation(newPasswordControl, ({ value }) =>
      errorIf(!!value && value === currentPasswordControl.value, IDENTICAL),
    );
    currentPasswordControl.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => newPasswordControl.updateValueAndValidity());
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => (this.message = undefined));
  }

  ionViewWillEnter() {
    this.form.reset();
  }

  protected errorOf({ errors }: FormControl<string>): string {
    const key = errors?.[IDENTICAL]
      ? 'create-password.error-password-identical'
      : CustomValidators.getPasswordErrorStr(errors);
    return key && this.translateService.instant(key, { minLength: CustomValidators.PASSWORD_MIN_LENGTH });
  }

  protected onKeyboardSubmit() {
    if (this.form.valid) void this.keyboardService.hide();
    else void this.fields()[this.form.controls.currentPasswordControl.invalid ? 0 : 1].setFocus();
  }

  protected async changePassword() {
    if (this.form.invalid || this.changingPassword) return;
    this.changingPassword = true;
    this.message = undefined;
    const { currentPasswordControl: oldPassword, newPasswordControl: newPassword } = this.form.getRawValue();
    try {
      await firstValueFrom(
        this.securityService.resetPassword(
          this.tessupClientService.getUsername().toLowerCase(),
          oldPassword,
          newPassword,
        ),
      );
      this.logger.debug('Modify user account Success');
      this.form.reset();
      this.showResult({ text: this.translateService.instant('create-password.message.ok'), style: 'good' });
    } catch (error) {
      this.logger.info(`Modify user account failed: ${describeError(error)}`);
      this.showResult({
        text: this.securityService.translatedSSOErrorStr(error, AuthenticationFlowEnum.CHANGE_PASSWORD) ?? '',
        style: 'poor',
      });
    } finally {
      this.changingPassword = false;
    }
  }

  /** Shows the result on the page, or as a notification if the user has left the page. */
  private showResult(message: { text: string; style: 'good' | 'poor' }) {
    if (this.screen.isVisible) this.message = message;
    else this.notificationDisplayService.showNotification({ messageKey: message.text, delayedHide: true });
  }
}
