import { AbstractControl, FormGroup } from '@angular/forms';
import { describeError } from '@common/core/describe-error';
import { Observable, Subscription, tap } from 'rxjs';

import type { DependenciesService } from './dependencies.service';
import { FormUtils } from './form-utils';

/**
 * Base class of the form models. A screen creates one with the record to edit. The form model builds the controls and
 * writes their values back into the record. `FormEditionService` manages the form model: it calls the methods below at
 * the right time, and catches their errors.
 */
export abstract class FormModelBase<G extends FormGroup = FormGroup, D = unknown> {
  /** Set by `FormEditionService`. */
  formGroup!: G;

  private name = '';
  private isNewEntity = false;
  private subscription = new Subscription();

  constructor(
    /** For log messages. */
    readonly formName: string,
    readonly dependenciesService: DependenciesService,
  ) {}

  abstract createFormGroup(): G;

  /** The values of the record, by the names of the controls. */
  abstract getDefaultFormData(): Record<string, unknown>;

  /**
   * Returns the record with the values of the form. Writes them into `record`, or else into a copy of the form's own
   * record.
   */
  abstract getDataToSave(record?: D): D;

  /** Sends the record. Set by the screen. */
  saveChanges?(data: D): void;

  /** Replaces the form's record with a newer one. */
  refreshData?(data: D): void;

  /**
   * Adds observables to `list`. The form updates its errors and its edit mode whenever one of them emits. For the
   * changes of a control, use `addOnControlChanges`.
   */
  addCustomFormSubscriptions?(list: Observable<unknown>[]): void;

  /** Called after each reset, to update everything that depends on the values. */
  onAfterFormGroupReset?(): void;

  /**
   * Called before the controls are created. If it returns an observable, such as a request, the form is filled when the
   * observable emits its first value.
   */
  initContent(): Observable<unknown> | void {}

  /** Translation key of the control's error message. */
  getErrorStrKey(_control: AbstractControl, _controlName: string): string | undefined {
    return undefined;
  }

  /** Name of the edited record, for messages. */
  get entityName() {
    return this.name;
  }

  set entityName(name: string) {
    this.name = name;
  }

  get isNew() {
    return this.isNewEntity;
  }

  set isNew(isNew: boolean) {
    this.isNewEntity = isNew;
  }

  get capabilities() {
    return this.dependenciesService.capabilities;
  }

  get translateService() {
    return this.dependenciesService.translateService;
  }

  get replacePipe() {
    return this.dependenciesService.replacePipe;
  }

  get formUtils() {
    return this.dependenciesService.formUtils;
  }

  addOnControlChanges<T>(
    list: Observable<unknown>[],
    control: AbstractControl<T> | null | undefined,
    callback: (value: T) => void,
  ) {
    if (control) list.push(control.valueChanges.pipe(tap(callback)));
  }

  /** Calls `callback` with the current value, and again on each change. */
  onControlChanges<T>(control: AbstractControl<T>, callback: (value: T) => void) {
    this.subscription.add(control.valueChanges.subscribe(callback));
    callback(control.value);
  }

  /**
   * Adds or removes a control. A removed control keeps its value, but is neither validated nor saved. If a control is
   * added while the user edits an existing record, it is marked as dirty, so that its errors are visible at once. In a
   * new record, errors of empty fields only appear after the user has edited them.
   */
  toggleChildControl(group: FormGroup, name: string, control: AbstractControl, add: boolean) {
    if (add === name in group.controls) return;
    try {
      if (add && this.formGroup?.dirty && !this.isNew) FormUtils.markDirtyAndRevalidate(control);
      if (add) group.addControl(name, control);
      else group.removeControl(name);
    } catch (error) {
      this.dependenciesService.logger.error(
        `Form ${this.formName}: Error ${add ? 'adding' : 'removing'} form control ${name}: ${describeError(error)}`,
      );
    }
  }

  toString(value?: unknown) {
    return String(value ?? '');
  }

  addItem<T>(arrayControl: AbstractControl<T[]>, item: T, same: (element: T, item: T) => boolean) {
    if (!arrayControl.value.some(element => same(element, item)))
      this.setItems(arrayControl, [...arrayControl.value, item]);
  }

  removeItem<T>(arrayControl: AbstractControl<T[]>, item: T, same: (element: T, item: T) => boolean) {
    const index = arrayControl.value.findIndex(element => same(element, item));
    if (index >= 0) this.setItems(arrayControl, arrayControl.value.toSpliced(index, 1));
  }

  destroy() {
    this.subscription.unsubscribe();
    this.subscription = new Subscription();
  }

  private setItems<T>(arrayControl: AbstractControl<T[]>, items: T[]) {
    arrayControl.markAsDirty();
    arrayControl.setValue(items);
  }
}
