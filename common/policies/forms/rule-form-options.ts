import { AbstractControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';

/** Tells the forms of a rule how to treat its policy. */
export interface RuleFormOptions {
  /** The user is creating the policy: the form adjusts dependent values and saves all of them. */
  isNew: boolean;
  /** Validates the whole rule, not only the values that the user has changed. */
  isStrict: boolean;
}

/**
 * Unless `isStrict`, skips validation until the user changes the control. A stored policy can violate current rules,
 * for example if an older version created it, and the user must still be able to rename it.
 */
export function validateIfEdited({ isStrict }: RuleFormOptions, ...rules: ValidatorFn[]): ValidatorFn {
  const check = Validators.compose(rules)!;
  return control => (isStrict || control.dirty ? check(control) : null);
}

/**
 * Calls `write` with the value of a control if it has to be saved. For a stored policy, only values that the user has
 * changed are saved.
 */
export function saveIfEdited<T>({ isNew }: RuleFormOptions, group: FormGroup, name: string, write: (value: T) => void) {
  const control = group.controls[name] as AbstractControl<T> | undefined;
  if (control && (isNew || control.dirty)) write(control.value);
}

/**
 * Sets a value that depends on another choice. Emits no change event, because the form treats changes as choices of the
 * user.
 */
export function setWithoutEvent<T>(control: AbstractControl<T>, value: T) {
  if (control.value !== value) control.setValue(value, { emitEvent: false });
}
