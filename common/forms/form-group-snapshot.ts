import { AbstractControl, FormGroup, isFormGroup } from '@angular/forms';

const WITHOUT_EVENTS = { onlySelf: true, emitEvent: false };

/**
 * Remembers the initial controls of a form group, so that `reset` also resets controls that have been removed since.
 */
export class FormGroupSnapshot {
  readonly controls: Record<string, AbstractControl | FormGroupSnapshot>;

  constructor(private readonly group: FormGroup) {
    const entries = Object.entries(group.controls).map(([name, control]) => [
      name,
      isFormGroup(control) ? new FormGroupSnapshot(control) : control,
    ]);
    this.controls = Object.fromEntries(entries);
  }

  /** Resets all initial controls without emitting events. */
  reset(data?: Record<string, unknown> | null) {
    for (const [name, control] of Object.entries(this.controls)) {
      const value = data?.[name];
      if (control instanceof FormGroupSnapshot) control.reset(value as Record<string, unknown>);
      else control.reset(value, WITHOUT_EVENTS);
    }
    // also reset the group: with `onlySelf`, resetting a control doesn't update the value and the state of its group
    this.group.reset(data ?? undefined, WITHOUT_EVENTS);
  }
}
