import { ChangeDetectionStrategy, Component, computed, effect, input, signal, ViewEncapsulation } from '@angular/core';
import type { AbstractControl, ValidationErrors } from '@angular/forms';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import type { CheckboxCustomEvent } from '@ionic/core/components';
import { TranslatePipe } from '@ngx-translate/core';

import { ReadonlyControlDirective } from './readonly-control.directive';

export interface CheckboxListItem<T = unknown> {
  id: string | number;
  value: T;
  /** Translation key. */
  label: string;
  disabled?: boolean;
  /** Translation key of a line below the label. */
  additionalText?: string;
}

export interface CheckboxListOptions {
  showSelectAll?: boolean;
  allowLines?: boolean;
  noIndent?: boolean;
  labelAsTitle?: boolean;
  /** Puts the checkboxes at the end of the rows. */
  isCheckboxAfterLabel?: boolean;
  /** How many items may be selected. */
  limitSelectionNumber?: number;
}

interface ListError {
  key: string;
  isRequired?: boolean;
  params?: { min: number };
}

/** A list of checkboxes. Its value is the list of the selected items' values. */
@Component({
  selector: 'app-checkbox-list-group',
  imports: [IonCheckbox, IonItem, ReadonlyControlDirective, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './checkbox-list-group.component.html',
  styleUrl: './choices.scss',
})
export class CheckboxListGroupComponent<T = unknown> extends ValueAccessorBase<T[]> {
  readonly label = input<string>();
  readonly items = input<CheckboxListItem<T>[]>([]);
  readonly readonly = input(false);
  /** The form control of the list. Its validation error is shown after the value has changed. */
  readonly formControl = input<AbstractControl>();
  readonly options = input<CheckboxListOptions>({});
  readonly isSameEntityFn = input<(a: T, b: T) => boolean>();

  protected readonly error = signal<ListError | undefined>(undefined);
  protected readonly isLimitReached = computed(
    () => !!this.formControl() && this.selected.length === this.options().limitSelectionNumber,
  );
  protected readonly isAllSelected = computed(() => this.selected.length === this.items().length);

  constructor() {
    super();
    effect(onCleanup => {
      const control = this.formControl();
      const changes = control?.valueChanges.subscribe(() => this.error.set(describe(control.errors)));
      onCleanup(() => changes?.unsubscribe());
    });
  }

  /** Also clears the error: `valueChanges` doesn't emit if the form sets the value with `emitEvent: false`. */
  override writeValue(values?: T[]) {
    super.writeValue(values);
    this.error.set(undefined);
  }

  protected isSelected({ value }: CheckboxListItem<T>) {
    return this.selected.some(other => this.isSame(other, value));
  }

  protected select(item: CheckboxListItem<T>, { detail, target }: CheckboxCustomEvent) {
    const others = this.selected.filter(value => !this.isSame(value, item.value));
    if (detail.checked !== this.isSelected(item)) this.value = detail.checked ? [...others, item.value] : others;
    target.checked = this.isSelected(item);
  }

  protected selectAll({ detail, target }: CheckboxCustomEvent) {
    if (detail.checked !== this.isAllSelected())
      this.value = detail.checked ? this.items().map(item => item.value) : [];
    target.checked = this.isAllSelected();
  }

  private get selected() {
    return this.value ?? [];
  }

  private isSame(a: T, b: T) {
    return this.isSameEntityFn()?.(a, b) ?? a === b;
  }
}

function describe(errors: ValidationErrors | null): ListError | undefined {
  if (errors?.['required']) return { key: 'custom-validators.REQUIRED_LIST.str', isRequired: true };
  if (errors?.['minlength'])
    return { key: 'custom-validators.MIN_LENGTH_LIST.str', params: { min: errors['minlength'].requiredLength } };
  return errors?.['maxlength'] && { key: 'custom-validators.MAX_LENGTH_LIST.str' };
}
