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

/** Texts of the controls that are wrong, by the path of the control. */
export type FormErrors = Readonly<Record<string, string>>;

type Write = 'create' | 'update' | 'delete';

/**
 * Runs one form at a time: fills it, watches it, saves it, takes it back. A screen provides it together with
 * `EditionStateService` and `DependenciesService`; pages that edit one form share all three (`sharedByPages`). It is used so:
 *
 *     // on each read of the record; one that arrives while somebody edits changes nothing
 *     if (this.edition.isInitialized) this.edition.resetFormGroupOnDataRefresh(wan);
 *     else this.edition.init(new WanForm(this.dependencies, wan)).saveChanges = changed => this.save(changed);
 *
 *     // the button "Done" calls onFormSubmit(), and a valid form then calls
 *     save(wan: Wan) {
 *       this.edition.handleUpdate(this.wanDatasource.typedUpdate(wan)).subscribe({ next: () => this.leave(), error: () => {} });
 *     }
 */
@Injectable()
export class FormEditionService<M extends FormModelBase = FormModelBase> implements OnDestroy {
  readonly editionStateService = inject(EditionStateService);
  protected readonly translateService = inject(TranslateService);
  protected readonly notificationDisplayService = inject(NotificationDisplayService);
  protected readonly logger = inject(Logger);

  /** Key of the area's own messages "entity-created", "entity-updated" and "entity-deleted". */
  protected readonly notificationBaseKey?: string;
  protected readonly shouldShowNotifications: boolean = true;

  formEditable!: M;

  private isBound = false;
  private isLoading = false;

  private readonly errors = new BehaviorSubject<FormErrors>({});
  private subscription = new Subscription();
  private snapshot?: FormGroupSnapshot;
  private notificationKeys: Record<Write, string> = messageKeys('notification');

  /** What each control held when the save began. */
  private valuesSent = new Map<AbstractControl, unknown>();
  private dataSent?: unknown;
  /** The form whose request is on its way. */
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
        ready.subscribe({ next: () => this.start(), error: (error: unknown) => this.giveUp(error) }),
      );
    } catch (error) {
      this.giveUp(error);
    }
    return formModel;
  }

  /** What the button that saves calls. A second tap while the first is on its way does nothing. */
  onFormSubmit() {
    if (!this.saving || this.saving !== this.formEditable) this.saveChanges();
  }

  /** Fills the form anew, from the data if there are any. */
  resetFormGroup(data?: unknown) {
    if (this.isDataLoading || !this.formGroup) return;
    try {
      if (data !== undefined && data !== null) this.formEditable.refreshData?.(data);
      const values = this.formEditable.getDefaultFormData();
      // First what is out of sight: the form may take it in again while it is filled.
      this.snapshot?.reset(values);
      this.formGroup.reset(values);
      this.formEditable.onAfterFormGroupReset?.();
    } catch (error) {
      this.log('Failed to reset the form', error);
    }
    this.checkStatus();
  }

  /** Fresh data never take away what somebody is typing. */
  resetFormGroupOnDataRefresh(data: unknown) {
    // the edit mode follows a change with a delay
    if (!this.editionStateService.isEditModeActive() && !this.formGroup?.dirty) this.resetFormGroup(data);
  }

  /** Lets go of the form. */
  reset() {
    this.stop();
    this.endEdition();
    this.errors.next({});
    this.isBound = false;
    this.isLoading = false;
  }

  /** Brings back what is stored. */
  cancelEdition() {
    this.resetFormGroup();
    this.endEdition();
  }

  /**
   * Each of these wraps the request of the screen, which subscribes to it. The request is sent once, however many
   * subscribe, and goes on when the screen is left.
   */
  handleCreate<R>(request: Observable<R>, notification = this.successOf('create')): Observable<R> {
    return this.handle('create', request, notification);
  }

  handleUpdate<R>(request: Observable<R>, notification = this.successOf('update')): Observable<R> {
    return this.handle('update', request, notification);
  }

  handleDelete<R>(request: Observable<R>): Observable<R> {
    return this.handle('delete', request, this.successOf('delete'));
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
    // one that fails must not take the others with it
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
    this.forgetSave();
  }

  /** The next read of the record may begin anew. */
  private giveUp(error: unknown) {
    this.logger.error(`Failed to initialize and create form group ${describeError(error)}`);
    this.isBound = false;
    this.isLoading = false;
  }

  /** The data are saved. What has been changed since they were sent stays as it is, and is still to be saved. */
  private completeEdition(answer: unknown) {
    const changes = this.findChangesSinceSave();
    const data = answer ?? this.dataSent;
    this.forgetSave();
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

  private forgetSave() {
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
    // by the time of the answer the screen may have gone, or edit something else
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

  private successOf(write: Write): NotificationContent {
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
