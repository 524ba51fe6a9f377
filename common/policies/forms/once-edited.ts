import { AbstractControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';

/** What the forms of a rule know of the policy that they belong to. */
export interface RuleFormOptions {
  /** A person makes the policy: the form proposes what belongs together, and all of it is written. */
  isNew: boolean;
  /** All of the rule is checked, not only what a person changes. */
  isStrict: boolean;
}

/**
 * Rules for what a person changes. A policy that is stored can break them, as one that older software wrote: it still gets
 * another name.
 */
export function onceEdited({ isStrict }: RuleFormOptions, ...rules: ValidatorFn[]): ValidatorFn {
  const check = Validators.compose(rules)!;
  return control => (isStrict || control.dirty ? check(control) : null);
}

/** Hands on the value of a control that is to be written: of a stored policy only what a person has changed. */
export function writeEdited<T>({ isNew }: RuleFormOptions, group: FormGroup, name: string, write: (value: T) => void) {
  const control = group.controls[name] as AbstractControl<T> | undefined;
  if (control && (isNew || control.dirty)) write(control.value);
}

/** For what follows from another choice of the person: only what they do themselves counts as theirs. */
export function setSilently<T>(control: AbstractControl<T>, value: T) {
  if (control.value !== value) control.setValue(value, { emitEvent: false });
}
