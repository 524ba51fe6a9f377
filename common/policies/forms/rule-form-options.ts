import { AbstractControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';

/** Options for the forms that edit the rule of a policy. */
export interface RuleFormOptions {
  /** Whether the user is creating the policy. If so, the form adjusts dependent values, and saves all values. */
  isNew: boolean;
  /** Whether the form validates all values, not only those that the user has changed. */
  isStrict: boolean;
}

/**
 * Creates a validator that skips unchanged controls, unless `isStrict` is set. A stored policy can violate current
 * rules, for example if an older version created it, and the user must still be able to rename it.
 */
export function validateIfEdited({ isStrict }: RuleFormOptions, ...rules: ValidatorFn[]): ValidatorFn {
  const check = Validators.compose(rules)!;
  return control => (isStrict || control.dirty ? check(control) : null);
}

/** Passes the value of a control to `write`. In a stored policy, skips values that the user hasn't changed. */
export function saveIfEdited<T>({ isNew }: RuleFormOptions, group: FormGroup, name: string, write: (value: T) => void) {
  const control = group.controls[name] as AbstractControl<T> | undefined;
  if (control && (isNew || control.dirty)) write(control.value);
}

/**
 * Sets a value that depends on another choice. Emits no event, because the form treats each event as a choice of the
 * user.
 */
export function setWithoutEvent<T>(control: AbstractControl<T>, value: T) {
  if (control.value !== value) control.setValue(value, { emitEvent: false });
}
