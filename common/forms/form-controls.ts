import { FormControl, ValidatorFn } from '@angular/forms';
import { EnumBase } from '@common/core/enum-base';

/** Whether two values of a selection are the same choice: records are read anew, so these are told by their `id`. */
export function isSameEntity(a: unknown, b: unknown): boolean {
  const [one, other] = [toShown(a), toShown(b)];
  return one === other || (isRecord(one) && isRecord(other) && one.id === other.id);
}

/** A word that this version doesn't know is shown as the usual choice. */
export function toShown(value: unknown): unknown {
  return value instanceof EnumBase ? value.shown : (value ?? undefined);
}

function isRecord(value: unknown): value is { id?: unknown } {
  return typeof value === 'object' && value !== null;
}

/** One that goes back to its first value, not to none. */
export function newControl<T>(value: T, validators: ValidatorFn | ValidatorFn[] = []) {
  return new FormControl(value, { nonNullable: true, validators });
}
