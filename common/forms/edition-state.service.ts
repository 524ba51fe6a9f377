import { Injectable, OnDestroy } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, filter, map, Observable } from 'rxjs';

/** What is asked of a form, or happens to it. */
export enum FormEditionStateEnum {
  INIT = 'init',
  DO_SAVE = 'doSave',
  SAVE_IN_PROGRESS = 'saveInProgress',
  SAVE_FAILED = 'saveFailed',
  FORM_INVALID = 'formInvalid',
  CANCEL = 'cancel',
  LOAD = 'load',
  NONE = 'none',
  DESTROY = 'destroy',
}

export interface EditModeState {
  isEditMode: boolean;
  isNew: boolean;
}

/** Between a form and the buttons of its screen: whether somebody edits, which buttons work, what is going on. */
@Injectable()
export class EditionStateService<C = unknown> implements OnDestroy {
  private readonly editMode = new BehaviorSubject<EditModeState>({ isEditMode: false, isNew: false });
  private readonly saveEnabled = new BehaviorSubject(true);
  private readonly cancelEnabled = new BehaviorSubject(true);
  private readonly autoRefreshEnabled = new BehaviorSubject(true);
  private readonly action = new BehaviorSubject(FormEditionStateEnum.NONE);
  private config?: C;

  ngOnDestroy() {
    this.action.next(FormEditionStateEnum.DESTROY);
    this.leaveEditMode();
    for (const state of [this.editMode, this.saveEnabled, this.cancelEnabled, this.autoRefreshEnabled, this.action]) state.complete();
  }

  initConfig(config: C) {
    this.config = config;
  }

  getSaveCancelConfig() {
    return this.config;
  }

  resetDefaults() {
    this.leaveEditMode();
    this.enableSave();
    this.enableCancel();
    this.enableAutoRefresh();
  }

  enterEditMode(isEditMode = true, isNew = false) {
    this.editMode.next({ isEditMode, isNew });
  }

  leaveEditMode() {
    this.enterEditMode(false);
  }

  getEditModeState(): Observable<EditModeState> {
    return this.editMode.pipe(distinctUntilChanged((a, b) => a.isEditMode === b.isEditMode && a.isNew === b.isNew));
  }

  isEditModeActive() {
    return this.editMode.value.isEditMode || this.editMode.value.isNew;
  }

  enableSave(isEnabled = true) {
    this.saveEnabled.next(isEnabled);
  }

  disableSave() {
    this.enableSave(false);
  }

  getSaveEnabledState() {
    return this.saveEnabled.pipe(distinctUntilChanged());
  }

  enableCancel(isEnabled = true) {
    this.cancelEnabled.next(isEnabled);
  }

  disableCancel() {
    this.enableCancel(false);
  }

  getCancelEnabledState() {
    return this.cancelEnabled.pipe(distinctUntilChanged());
  }

  enableAutoRefresh(isEnabled = true) {
    this.autoRefreshEnabled.next(isEnabled);
  }

  disableAutoRefresh() {
    this.enableAutoRefresh(false);
  }

  getAutoRefreshEnabledState() {
    return this.autoRefreshEnabled.pipe(distinctUntilChanged());
  }

  init() {
    this.action.next(FormEditionStateEnum.INIT);
  }

  save() {
    this.enableSaveAndCancel(false);
    this.action.next(FormEditionStateEnum.DO_SAVE);
  }

  saveInProgress() {
    this.enableSaveAndCancel(false);
    this.action.next(FormEditionStateEnum.SAVE_IN_PROGRESS);
  }

  saveFailed() {
    this.enableSaveAndCancel(true);
    this.action.next(FormEditionStateEnum.SAVE_FAILED);
  }

  formInvalid() {
    this.enableSaveAndCancel(true);
    this.action.next(FormEditionStateEnum.FORM_INVALID);
  }

  cancel() {
    this.disableCancel();
    this.action.next(FormEditionStateEnum.CANCEL);
  }

  loadData() {
    this.action.next(FormEditionStateEnum.LOAD);
  }

  actionCompleted() {
    this.action.next(FormEditionStateEnum.NONE);
    this.enableSaveAndCancel(true);
    this.leaveEditMode();
  }

  isSaveInProgress() {
    return this.action.value === FormEditionStateEnum.SAVE_IN_PROGRESS;
  }

  onActionRequested(): Observable<FormEditionStateEnum> {
    // The first to hear of an action may have moved on before the others do: these hear the latest, not both in reverse.
    return this.action.pipe(
      map(() => this.action.value),
      distinctUntilChanged(),
    );
  }

  onLoadDataActionRequested() {
    return this.onActionRequested().pipe(filter(action => action === FormEditionStateEnum.LOAD));
  }

  private enableSaveAndCancel(isEnabled: boolean) {
    this.enableSave(isEnabled);
    this.enableCancel(isEnabled);
  }
}
