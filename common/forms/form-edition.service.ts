import { inject, Injectable, OnDestroy } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import {
  NotificationContent,
  NotificationDisplayService,
  NotificationSeverityEnum,
} from '@common/backend/notification-display.service';
import { CustomValidators } from '@common/core/custom-validators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { TranslateService } from '@ngx-translate/core';
import {
  BehaviorSubject,
  catchError,
  debounceTime,
  defaultIfEmpty,
  defer,
  EMPTY,
  merge,
  Observable,
  of,
  ReplaySubject,
  share,
  Subscription,
  take,
  tap,
} from 'rxjs';

import { EditionStateService } from './edition-state.service';
import { FormGroupSnapshot } from './form-group-snapshot';
import type { FormModelBase } from './form-model-base';
import { FormUtils } from './form-utils';

/** Error messages by the path of their control. */
export type FormErrors = Readonly<Record<string, string>>;

type Write = 'create' | 'update' | 'delete';

/**
 * Runs one form at a time: fills, validates, saves and resets it. A screen provides this service together with
 * `EditionStateService` and `DependenciesService`. If several pages edit the same form, they share the three services
 * (`sharedByPages`). Example:
 *
 *     // on each response; ignored while the user is editing
 *     if (this.edition.isInitialized) this.edition.resetFormGroupOnDataRefresh(wan);
 *     else this.edition.init(new WanForm(this.dependencies, wan)).saveChanges = changed => this.save(changed);
 *
 *     // "Done" calls onFormSubmit(), which calls this if the form is valid
 *     save(wan: Wan) {
 *       const request = this.edition.handleUpdate(this.wanDatasource.typedUpdate(wan));
 *       request.subscribe({ next: () => this.leave(), error: () => {} });
 *     }
 */
@Injectable()
export class FormEditionService<M extends FormModelBase = FormModelBase> implements OnDestroy {
  readonly editionStateService = inject(EditionStateService);
  protected readonly translateService = inject(TranslateService);
  protected readonly notificationDisplayService = inject(NotificationDisplayService);
  protected readonly logger = inject(Logger);

  /**
   * Prefix of the translation keys for the form's own messages "entity-created", "entity-updated" and "entity-deleted".
   * For a missing message, the prefix `notification` is used.
   */
  protected readonly notificationBaseKey?: string;
  protected readonly shouldShowNotifications: boolean = true;

  formEditable!: M;

  private isBound = false;
  private isLoading = false;

  private readonly errors = new BehaviorSubject<FormErrors>({});
  private subscription = new Subscription();
  private snapshot?: FormGroupSnapshot;
  private notificationKeys: Record<Write, string> = messageKeys('notification');

  /** The value of each control when the save was sent. */
  private valuesSent = new Map<AbstractControl, unknown>();
  private dataSent?: unknown;
  /** The form that is being saved. */
  private saving?: M;

  static markAllAsDirty(control: AbstractControl) {
    for (const leaf of FormUtils.getLeafControls(control)) leaf.control.markAsDirty();
  }

  ngOnDestroy() {
    this.stop();
    this.isBound = false;
  }

  get isInitialized() {
    return this.isBound;
  }

  get isDataLoading() {
    return this.isLoading;
  }

  get formGroup(): M['formGroup'] {
    return this.formEditable?.formGroup;
  }

  get formErrors() {
    return this.errors.value;
  }

  init<F extends M>(formModel: F): F {
    if (this.isInitialized) {
      if (formModel !== this.formEditable) this.reset();
      else
        this.logger.warning(
          'FormEditionService was already initialized. Make sure to call the init method only once for a given Form.',
        );
    }
    this.stop();
    this.isBound = true;
    this.isLoading = true;
    this.formEditable = formModel;
    this.notificationKeys = this.findNotificationKeys();
    try {
      const content = formModel.initContent();
      formModel.formGroup = formModel.createFormGroup();
      this.snapshot = new FormGroupSnapshot(formModel.formGroup);
      const ready = content?.pipe(take(1), defaultIfEmpty(undefined)) ?? of(undefined);
      this.subscription.add(
        ready.subscribe({ next: () => this.start(), error: (error: unknown) => this.abortInit(error) }),
      );
    } catch (error) {
      this.abortInit(error);
    }
    return formModel;
  }

  /** Called by the save button. Does nothing while this form is being saved. */
  onFormSubmit() {
    if (!this.saving || this.saving !== this.formEditable) this.saveChanges();
  }

  /** Fills the form with `data`, or with its current record if `data` is missing. */
  resetFormGroup(data?: unknown) {
    if (this.isDataLoading || !this.formGroup) return;
    try {
      if (data !== undefined && data !== null) this.formEditable.refreshData?.(data);
      const values = this.formEditable.getDefaultFormData();
      // also reset the controls that are currently removed from the form: `formGroup.reset` may add them again, and
      // they would still have their old values
      this.snapshot?.reset(values);
      this.formGroup.reset(values);
      this.formEditable.onAfterFormGroupReset?.();
    } catch (error) {
      this.log('Failed to reset the form', error);
    }
    this.checkStatus();
  }

  /** Applies a newer record, unless the user is editing. */
  resetFormGroupOnDataRefresh(data: unknown) {
    // edit mode starts with a delay, so `dirty` is checked as well
    if (!this.editionStateService.isEditModeActive() && !this.formGroup?.dirty) this.resetFormGroup(data);
  }

  /** Stops the form, ends edit mode and clears the error messages. */
  reset() {
    this.stop();
    this.endEdition();
    this.errors.next({});
    this.isBound = false;
    this.isLoading = false;
  }

  /** Discards the user's changes. */
  cancelEdition() {
    this.resetFormGroup();
    this.endEdition();
  }

  /**
   * Wraps the request that creates the record: tracks its progress, and after its success shows a message and ends the
   * editing. The screen has to subscribe to the result. The request is sent only once, even with several subscribers,
   * and continues if the user leaves the screen. `handleUpdate` and `handleDelete` work in the same way.
   */
  handleCreate<R>(request: Observable<R>, notification = this.getSuccessNotification('create')): Observable<R> {
    return this.handle('create', request, notification);
  }

  handleUpdate<R>(request: Observable<R>, notification = this.getSuccessNotification('update')): Observable<R> {
    return this.handle('update', request, notification);
  }

  handleDelete<R>(request: Observable<R>): Observable<R> {
    return this.handle('delete', request, this.getSuccessNotification('delete'));
  }

  showNotification(config: NotificationContent) {
    if (this.shouldShowNotifications) this.notificationDisplayService.showNotification(config);
  }

  getEntityName(): string {
    const { entityName, formName } = this.formEditable;
    if (!entityName) this.logger.debug(`Form ${formName} had no entity name defined`);
    return entityName;
  }

  private start() {
    this.isLoading = false;
    const { formEditable, formGroup } = this;
    const changes: Observable<unknown>[] = [formGroup.valueChanges, formGroup.statusChanges];
    try {
      formEditable.addCustomFormSubscriptions?.(changes);
    } catch (error) {
      this.log('Failed to add custom form subscriptions', error);
    }
    // an error in one observable must not stop the others
    const guarded = changes.map(change =>
      change.pipe(
        catchError((error: unknown) => {
          this.log('Failed to react to a change', error);
          return EMPTY;
        }),
      ),
    );
    this.subscription.add(
      merge(...guarded)
        .pipe(debounceTime(0))
        .subscribe(() => this.checkStatus()),
    );
    this.editionStateService.setSaveInProgress(false);
    this.resetFormGroup();
  }

  private saveChanges() {
    const { formEditable, formGroup } = this;
    try {
      if (formGroup.valid) {
        const data = (this.dataSent = formEditable.getDataToSave());
        this.valuesSent = new Map(FormUtils.getLeafControls(formGroup).map(({ control }) => [control, control.value]));
        formEditable.saveChanges?.(data);
      } else {
        FormEditionService.markAllAsDirty(formGroup);
        formGroup.markAllAsTouched();
        this.checkStatus();
      }
    } catch (error) {
      this.log('Failed to save changes', error);
    }
  }

  private stop() {
    this.subscription.unsubscribe();
    this.subscription = new Subscription();
    this.formEditable?.destroy();
    this.clearSentValues();
  }

  /** Handles an error in `init`. The screen can then create the form again, with the next response. */
  private abortInit(error: unknown) {
    this.logger.error(`Failed to initialize and create form group ${describeError(error)}`);
    this.isBound = false;
    this.isLoading = false;
  }

  /** Applies the saved record. Changes made after the save was sent stay in the form as unsaved changes. */
  protected completeEdition(answer: unknown) {
    const changes = this.findChangesSinceSave();
    const data = answer ?? this.dataSent;
    this.clearSentValues();
    this.resetFormGroup(data);
    this.endEdition();
    for (const { control, value } of changes) {
      control.markAsDirty();
      control.setValue(value);
    }
    if (changes.length) this.checkStatus();
  }

  private endEdition() {
    this.editionStateService.setSaveInProgress(false);
    this.editionStateService.setEditMode(false);
  }

  private clearSentValues() {
    this.valuesSent.clear();
    this.dataSent = undefined;
  }

  private findChangesSinceSave() {
    if (!this.valuesSent.size) return [];
    return FormUtils.getLeafControls(this.formGroup)
      .filter(({ control }) => control.dirty && control.value !== this.valuesSent.get(control))
      .map(({ control }) => ({ control, value: control.value as unknown }));
  }

  private checkStatus() {
    const { formEditable, formGroup } = this;
    if (!formGroup) return;
    const errors: Record<string, string> = {};
    for (const { control, name, path } of FormUtils.getLeafControls(formGroup)) {
      const key = control.errors && this.findErrorKey(control, name);
      if (key) errors[path] = this.translateService.instant(key, CustomValidators.getErrorValues(control.errors));
    }
    this.errors.next(errors);
    this.editionStateService.setEditMode(formEditable.isNew || formGroup.dirty);
  }

  private findErrorKey(control: AbstractControl, name: string) {
    try {
      return this.formEditable.getErrorStrKey(control, name);
    } catch (error) {
      this.log('Failed to get the custom validation error messages', error);
      return undefined;
    }
  }

  private handle<R>(write: Write, request: Observable<R>, notification: NotificationContent): Observable<R> {
    const form = this.formEditable;
    const { formName, entityName } = form;
    // when the response arrives, the user may have left the screen or opened another record
    const isEdited = () => this.isInitialized && this.formEditable === form;
    const settle = () => {
      if (this.saving === form) this.saving = undefined;
      if (isEdited()) this.editionStateService.setSaveInProgress(false);
    };
    return defer(() => {
      this.saving = form;
      if (isEdited()) this.editionStateService.setSaveInProgress(true);
      return request;
    }).pipe(
      tap({
        next: answer => {
          settle();
          if (isEdited() && write === 'delete') this.endEdition();
          else if (isEdited()) this.completeEdition(answer);
          this.showNotification(notification);
        },
        error: (error: unknown) => {
          settle();
          this.logger.error(`Form ${formName}: Failed to ${write} entity "${entityName}" ${describeError(error)}`);
        },
        complete: settle,
      }),
      share({ connector: () => new ReplaySubject(1), resetOnComplete: false, resetOnRefCountZero: false }),
    );
  }

  private getSuccessNotification(write: Write): NotificationContent {
    const entityName = this.getEntityName();
    return {
      severity: NotificationSeverityEnum.SUCCESS,
      messageKey: this.notificationKeys[write],
      templateReplaceMapping: entityName ? { entityName } : {},
    };
  }

  private findNotificationKeys() {
    const keys = messageKeys('notification');
    if (!this.notificationBaseKey) return keys;
    const own = messageKeys(this.notificationBaseKey);
    const texts: unknown = this.translateService.instant(this.notificationBaseKey);
    for (const write of Object.keys(keys) as Write[]) {
      const name = own[write].slice(this.notificationBaseKey.length + 1);
      if ((texts as Record<string, string> | undefined)?.[name]) keys[write] = own[write];
    }
    return keys;
  }

  private log(what: string, error: unknown) {
    this.logger.error(`Form ${this.formEditable.formName}: ${what} ${describeError(error)}`);
  }
}

function messageKeys(base: string): Record<Write, string> {
  return { create: `${base}.entity-created`, update: `${base}.entity-updated`, delete: `${base}.entity-deleted` };
}
