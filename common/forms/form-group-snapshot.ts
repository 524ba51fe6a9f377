import { AbstractControl, FormGroup, isFormGroup } from '@angular/forms';

const SILENTLY = { onlySelf: true, emitEvent: false };

/** Remembers the initial controls of a form group, so that `reset` includes those removed since. */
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
    // with `onlySelf`, resetting the controls doesn't update the value and state of their group
    this.group.reset(data ?? undefined, SILENTLY);
  }
}
