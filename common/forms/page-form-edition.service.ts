import { Injectable, signal } from '@angular/core';
import { deepEqual } from '@common/core/records';
import { merge, startWith, Subscription } from 'rxjs';

import { FormEditionService } from './form-edition.service';
import type { FormModelBase } from './form-model-base';

/** Shows no notifications, for screens that show the result of a save themselves. */
@Injectable()
export class PageFormEditionService<M extends FormModelBase = FormModelBase> extends FormEditionService<M> {
  protected override readonly shouldShowNotifications: boolean = false;

  /** Whether the screen stays open after a save, and shows the saved record. By default, the screen closes. */
  protected readonly staysOpen: boolean = false;
  private isSaved = false;

  private readonly status = signal({ isEdited: false, isValid: false, isSaving: false }, { equal: deepEqual });
  private formSubscription = new Subscription();

  /**
   * State of the form for the page header. A valid new record counts as edited, so that the proposed values can be
   * saved.
   */
  readonly editionStatus = this.status.asReadonly();

  override init<F extends M>(formModel: F): F {
    const form = super.init(formModel);
    this.formSubscription.unsubscribe();
    this.isSaved = false;
    if (!this.formGroup) return form;
    this.formSubscription = merge(this.formGroup.events, this.editionStateService.getSaveInProgressObservable())
      .pipe(startWith(undefined))
      .subscribe(() => this.setStatus());
    return form;
  }

  override ngOnDestroy() {
    this.formSubscription.unsubscribe();
    super.ngOnDestroy();
  }

  /** Keeps the saved values on the screen until it has closed: a reset would empty the form of a new record. */
  protected override completeEdition(response: unknown) {
    if (this.staysOpen) return super.completeEdition(response);
    this.isSaved = true;
    this.setStatus();
  }

  private setStatus() {
    const { dirty, valid } = this.formGroup;
    this.status.set({
      isEdited: dirty || (valid && this.formEditable.isNew),
      isValid: valid,
      isSaving: this.isSaved || this.editionStateService.isSaveInProgress(),
    });
  }
}
