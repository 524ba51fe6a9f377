import { AbstractControl, FormGroup } from '@angular/forms';
import { describeError } from '@common/core/describe-error';
import { Observable, Subscription, tap } from 'rxjs';

import type { DependenciesService } from './dependencies.service';
import { FormUtils } from './form-utils';

/**
 * Base of every form: made by a screen with the record to edit, it builds the controls and turns their values back into
 * the record. `FormEditionService` runs it and calls the hooks below; it survives whatever they throw.
 */
export abstract class FormModelBase<G extends FormGroup = FormGroup, D = unknown> {
  /** Set by the `FormEditionService`. */
  formGroup!: G;

  private name = '';
  private isNewEntity = false;
  private subscription = new Subscription();

  constructor(
    /** For the log. */
    readonly formName: string,
    readonly dependenciesService: DependenciesService,
  ) {}

  abstract createFormGroup(): G;

  /** The values of the record by the names of the controls. */
  abstract getDefaultFormData(): Record<string, unknown>;

  /** Writes the values into the given record, else into a copy of the form's own, and returns it. */
  abstract getDataToSave(record?: D): D;

  /** Sends the data. The screen sets it. */
  saveChanges?(data: D): void;

  /** Takes a fresh record in place of its own. */
  refreshData?(data: D): void;

  /** Adds to the list what the form reacts to; see `addOnControlChanges`. */
  addCustomFormSubscriptions?(list: Observable<unknown>[]): void;

  /** Brings what depends on the values in line with them. */
  onAfterFormGroupReset?(): void;

  /** May return an observable: the form then starts with its first value. */
  initContent(): Observable<unknown> | void {}

  /** Key of the text that tells what is wrong with a control. */
  getErrorStrKey(_control: AbstractControl, _controlName: string): string | undefined {
    return undefined;
  }

  /** Name of what is edited, for messages. */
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

  /** Runs at once too. */
  onControlChanges<T>(control: AbstractControl<T>, callback: (value: T) => void) {
    this.subscription.add(control.valueChanges.subscribe(callback));
    callback(control.value);
  }

  /**
   * What is taken out keeps its values and is neither checked nor saved. What comes in by a person's choice counts as edited
   * by them: the form asks for it, and says at once what is missing. In a new record they know that there is more to fill in.
   */
  toggleChildControl(group: FormGroup, name: string, control: AbstractControl, add: boolean) {
    if (add === name in group.controls) return;
    try {
      if (add && this.formGroup?.dirty && !this.isNew) FormUtils.countAsEdited(control);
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
