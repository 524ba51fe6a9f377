import { Injectable } from '@angular/core';
import { AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';

type EmailFormGroup = FormGroup<Record<'email' | 'confirmationEmail', FormControl<string>>>;

const { EMAIL_NOT_A_MATCH } = CustomValidators.Errors;

/** A form in which the user enters an e-mail address twice. Each page provides its own instance. */
@Injectable()
export class ConfirmationEmailFormGroupService {
  readonly formGroup = this.createFormGroup();

  createFormGroup(): EmailFormGroup {
    const newControl = () =>
      new FormControl('', { nonNullable: true, validators: CustomValidators.getEmailValidation() });
    return new FormGroup(
      { email: newControl(), confirmationEmail: newControl() },
      { validators: group => compare(group as EmailFormGroup) },
    );
  }

  getErrorStr({ errors }: AbstractControl) {
    return CustomValidators.getEmailErrorStr(errors);
  }
}

/** Sets an error on the repeated address if the two addresses differ. Keeps any other error of the repeated address. */
function compare({ controls: { email, confirmationEmail } }: EmailFormGroup) {
  if (Object.keys(confirmationEmail.errors ?? {}).some(error => error !== EMAIL_NOT_A_MATCH)) return null;
  const isMatch = email.value.toLowerCase() === confirmationEmail.value.toLowerCase();
  confirmationEmail.setErrors(isMatch ? null : { [EMAIL_NOT_A_MATCH]: true });
  return null;
}
