import { Directive, inject, signal } from '@angular/core';
import { ControlValueAccessor, NgControl } from '@angular/forms';

let instances = 0;

/** Base class of components that are form controls. They don't need to provide `NG_VALUE_ACCESSOR`. */
@Directive()
export abstract class ValueAccessorBase<T> implements ControlValueAccessor {
  /** The form's control directive; `null` if the component is used outside a form. */
  protected readonly ngControl = inject(NgControl, { self: true, optional: true });
  /** Whether the form has disabled its control. */
  protected readonly isControlDisabled = signal(false);

  private readonly innerValue = signal<T | undefined>(undefined);
  private changeCallback?: (value: T | undefined) => void;
  private touchCallback?: () => void;

  valName = '';
  /** ID of the error message, so that screen readers read it with the field. */
  protected readonly errorId = `field-error-${++instances}`;

  constructor() {
    if (this.ngControl) this.ngControl.valueAccessor = this;
  }

  get value(): T | undefined {
    return this.innerValue();
  }

  /** Sets the value and reports it to the form. Does nothing if the value is the same as before. */
  set value(value: T | undefined) {
    if (value === this.innerValue()) return;
    this.innerValue.set(value);
    this.changeCallback?.(value);
  }

  writeValue(value: T | undefined) {
    this.innerValue.set(value);
  }

  /** Reports a value that was mutated in place: the `value` setter would ignore the same reference. */
  protected reportSameValue(value: T) {
    this.changeCallback?.(value);
  }

  touch() {
    this.touchCallback?.();
  }

  /** Replaces the previous callback: the component may be bound to another control. */
  registerOnChange(callback: (value: T | undefined) => void) {
    this.changeCallback = callback;
  }

  registerOnTouched(callback: () => void) {
    this.touchCallback = callback;
  }

  setDisabledState(isDisabled: boolean) {
    this.isControlDisabled.set(isDisabled);
  }

  setName(name: string) {
    this.valName = name;
  }
}
