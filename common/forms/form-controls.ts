import { FormControl, ValidatorFn } from '@angular/forms';
import { EnumBase } from '@common/core/enum-base';

/** Whether two values are the same choice. Compares records by `id`, because each response creates new objects. */
export function isSameEntity(a: unknown, b: unknown): boolean {
  const [one, other] = [toDisplayedValue(a), toDisplayedValue(b)];
  return one === other || (isRecord(one) && isRecord(other) && one.id === other.id);
}

/** Returns the value to display: an unknown enum value appears as the default choice. */
export function toDisplayedValue(value: unknown): unknown {
  return value instanceof EnumBase ? value.shown : (value ?? undefined);
}

function isRecord(value: unknown): value is { id?: unknown } {
  return typeof value === 'object' && value !== null;
}

/** Creates a control whose `reset` restores the initial value instead of `null`. */
export function newControl<T>(value: T, validators: ValidatorFn | ValidatorFn[] = []) {
  return new FormControl(value, { nonNullable: true, validators });
}
