import { Directive, inject, signal } from '@angular/core';
import { ControlValueAccessor, NgControl } from '@angular/forms';

let blocks = 0;

/** Base of the blocks that are form controls. A block that derives from it needs no provider. */
@Directive()
export abstract class ValueAccessorBase<T> implements ControlValueAccessor {
  /** The form's side of the block; none where the block stands outside a form. */
  protected readonly ngControl = inject(NgControl, { self: true, optional: true });
  /** Whether the form has disabled its control. */
  protected readonly isControlDisabled = signal(false);

  private readonly innerValue = signal<T | undefined>(undefined);
  private changeCallback?: (value: T | undefined) => void;
  private touchCallback?: () => void;

  valName = '';
  /** Of the text that tells what is wrong with the value: who can't see it beside the field hears it there. */
  protected readonly errorId = `field-error-${++blocks}`;

  constructor() {
    if (this.ngControl) this.ngControl.valueAccessor = this;
  }

  get value(): T | undefined {
    return this.innerValue();
  }

  /** Tells the form, unless the value is the one that it holds. */
  set value(value: T | undefined) {
    if (value === this.innerValue()) return;
    this.innerValue.set(value);
    this.changeCallback?.(value);
  }

  writeValue(value: T | undefined) {
    this.innerValue.set(value);
  }

  /** Tells the form of a value that has been changed in place, and is therefore the one that it holds. */
  protected reportSameValue(value: T) {
    this.changeCallback?.(value);
  }

  touch() {
    this.touchCallback?.();
  }

  /** Replaces the one before: the block may have been given another control. */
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
