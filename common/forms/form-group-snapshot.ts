import { AbstractControl, FormGroup, isFormGroup } from '@angular/forms';

const SILENTLY = { onlySelf: true, emitEvent: false };

/** The controls that a form group had at first, so that those which the form has taken out since are reset too. */
export class FormGroupSnapshot {
  readonly controls: Record<string, AbstractControl | FormGroupSnapshot>;

  constructor(private readonly group: FormGroup) {
    const entries = Object.entries(group.controls).map(([name, control]) => [
      name,
      isFormGroup(control) ? new FormGroupSnapshot(control) : control,
    ]);
    this.controls = Object.fromEntries(entries);
  }

  /** Emits no events. */
  reset(data?: Record<string, unknown> | null) {
    for (const [name, control] of Object.entries(this.controls)) {
      const value = data?.[name];
      if (control instanceof FormGroupSnapshot) control.reset(value as Record<string, unknown>);
      else control.reset(value, SILENTLY);
    }
    // its own value and state don't follow those of its controls by themselves
    this.group.reset(data ?? undefined, SILENTLY);
  }
}
