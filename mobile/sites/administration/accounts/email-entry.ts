import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';

const { EMAIL_MAX_LENGTH, EMAIL_MIN_LENGTH, Errors, maxSize, validateBasicCharsetControl, validateEmail } =
  CustomValidators;
const FAILED = 'failed';

/** The address of an account that is to get access. What the service refuses stands at the field until the address is changed. */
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

  /** What the service has refused, or never heard of, may be sent again as it stands. */
  get canBeSent() {
    return Object.keys(this.control.errors ?? {}).every(error => error === FAILED);
  }

  /** Key of the text that tells what is wrong. */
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
