import { Injectable, OnDestroy } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged } from 'rxjs';

/** Whether a form is being edited, and whether it is being saved. */
@Injectable()
export class EditionStateService implements OnDestroy {
  private readonly saveInProgress = new BehaviorSubject(false);
  private isEdited = false;

  ngOnDestroy() {
    this.saveInProgress.complete();
  }

  setEditMode(isEdited: boolean) {
    this.isEdited = isEdited;
  }

  isEditModeActive() {
    return this.isEdited;
  }

  setSaveInProgress(isInProgress: boolean) {
    this.saveInProgress.next(isInProgress);
  }

  isSaveInProgress() {
    return this.saveInProgress.value;
  }

  getSaveInProgressObservable() {
    return this.saveInProgress.pipe(distinctUntilChanged());
  }
}
