import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';

const { EMAIL_MAX_LENGTH, EMAIL_MIN_LENGTH, Errors, maxSize, validateBasicCharsetControl, validateEmail } =
  CustomValidators;
const FAILED = 'failed';

/**
 * The e-mail address of an account that will get access. The field displays the server's error until the address
 * changes.
 */
export class EmailEntry {
  readonly control = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, validateBasicCharsetControl, maxSize(EMAIL_MAX_LENGTH), validateEmail],
  });
  readonly minLength = EMAIL_MIN_LENGTH;
  readonly maxLength = EMAIL_MAX_LENGTH;

  get value() {
    return this.control.value.trim();
  }

  /**
   * Whether the address can be sent. Also true after a server error, so that the user can send the same address again.
   */
  get canBeSent() {
    return Object.keys(this.control.errors ?? {}).every(error => error === FAILED);
  }

  /** The translation key of the error message. */
  get errorKey(): string {
    const { errors } = this.control;
    const failure = errors?.[FAILED] as string | undefined;
    if (failure) return failure;
    return (
      (errors?.[Errors.INVALID_CHARACTER]
        ? CustomValidators.getErrorStr(errors)
        : CustomValidators.getEmailErrorStr(errors)) ?? ''
    );
  }

  fail(errorKey: string) {
    this.control.markAsDirty();
    this.control.setErrors({ [FAILED]: errorKey });
  }
}
