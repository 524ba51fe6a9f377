import { Component, inject, input, viewChildren } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { TranslateService } from '@ngx-translate/core';

/** The e-mail address and password of an account, for signing in and for creating an account. */
@Component({
  selector: 'app-credentials-form',
  imports: [InputFieldComponent, ReactiveFormsModule],
  template: `
    <form id="create-account-login-page-form" [formGroup]="form()" (ngSubmit)="onKeyboardSubmit()">
      <app-input-field
        id="create-account-login-page-email-input-field"
        formControlName="adminUsernameControl"
        label="account-create-login.edit-email"
        inputmode="email"
        autocomplete="username"
        [maxCount]="emailMaxLength"
        [errorMsg]="getEmailErrorStr(form().controls.adminUsernameControl.errors)"
      />
      <app-input-field
        id="create-account-login-page-password-input-field"
        formControlName="adminPasswordControl"
        type="password"
        [label]="isNew() ? 'account-create-login.edit-set-password' : 'account-create-login.edit-enter-password'"
        [autocomplete]="isNew() ? 'new-password' : 'current-password'"
        [maxCount]="passwordMaxLength"
        [errorMsg]="passwordError()"
      />
      <button id="create-account-login-page-submit-button" type="submit" hidden></button>
    </form>
  `,
})
export class CredentialsFormComponent {
  readonly form =
    input.required<
      FormGroup<{ adminUsernameControl: FormControl<string>; adminPasswordControl: FormControl<string> }>
    >();
  readonly isNew = input(false);

  private readonly keyboardService = inject(KeyboardService);
  private readonly translateService = inject(TranslateService);
  private readonly fields = viewChildren(InputFieldComponent);

  protected readonly emailMaxLength = CustomValidators.EMAIL_MAX_LENGTH;
  protected readonly passwordMaxLength = CustomValidators.PASSWORD_MAX_LENGTH;
  protected readonly getEmailErrorStr = CustomValidators.getEmailErrorStr;

  focusInvalidField() {
    void this.fields()[this.form().controls.adminUsernameControl.invalid ? 0 : 1].setFocus();
  }

  /**
   * Called for the Go key of the keyboard. If the form is valid, only closes the keyboard: the user submits the form
   * with the button of the screen.
   */
  protected onKeyboardSubmit() {
    if (this.form().valid) void this.keyboardService.hide();
    else this.focusInvalidField();
  }

  /**
   * Returns the error of the password. The error of an invalid new password is short, because the screen already
   * displays the rules.
   */
  protected passwordError() {
    const key = CustomValidators.getPasswordErrorStr(this.form().controls.adminPasswordControl.errors);
    if (key === 'custom-validators.INVALID_ADMIN_PASSWORD.str') return 'account-create-login.invalid-password';
    return key && this.translateService.instant(key, { minLength: CustomValidators.PASSWORD_MIN_LENGTH });
  }
}
