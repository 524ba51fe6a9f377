import { Component, inject, input, OnInit } from '@angular/core';
import { FormControl, ReactiveFormsModule, ValidatorFn } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonButton } from '@ionic/angular/ion-button';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { askPopup } from '../ask-popup';
import { InputFieldComponent } from './input-field.component';

/** A list of short texts. The user can add texts and remove them. */
@Component({
  selector: 'app-inline-edit-list',
  imports: [InputFieldComponent, IonButton, ReactiveFormsModule, TranslatePipe],
  templateUrl: './inline-edit-list.component.html',
  styleUrl: './inline-edit-list.component.scss',
})
export class InlineEditListComponent extends ValueAccessorBase<string[]> implements OnInit {
  private readonly popoverController = inject(PopoverController);

  /** Label of the field for a new text, or of the whole list if it is read-only. */
  readonly placeholder = input('');
  /** Maximum number of texts. If it is missing, the user can't add texts. */
  readonly listMaxSize = input<number>();
  /** Maximum length of a text, in bytes. */
  readonly itemValueMaxLength = input<number>();
  /** Additional validator for a new text. */
  readonly validatorFn = input<ValidatorFn>();
  readonly readonly = input(false);
  /** `ip-address` accepts only IP addresses. */
  readonly inputmode = input<'text' | 'url' | 'email' | 'numeric' | 'ip-address'>('url');

  protected readonly newValue = new FormControl('', { nonNullable: true });

  ngOnInit() {
    const maxLength = this.itemValueMaxLength();
    const addressRules = this.inputmode() === 'ip-address' ? CustomValidators.getIpV4Validation() : [];
    const rules = [...addressRules, maxLength ? CustomValidators.maxSize(maxLength) : undefined, this.validatorFn()];
    this.newValue.setValidators(rules.filter(rule => !!rule));
    this.newValue.updateValueAndValidity();
  }

  /**
   * Ignores `null`, so that the field for a new entry appears only when the form has set a list, even an empty one.
   */
  override writeValue(list?: string[] | null) {
    if (list) super.writeValue(Array.isArray(list) ? list : []);
  }

  protected canAdd() {
    return !!this.newValue.value.trim() && this.newValue.valid;
  }

  protected errorOfNewValue() {
    return CustomValidators.getErrorStr(this.newValue.errors);
  }

  /** Creates a new array: the form may still use the old one, for example to discard the changes. */
  protected add() {
    if (!this.canAdd()) return;
    this.value = [...new Set(this.value).add(this.newValue.value.trim())];
    this.newValue.reset();
  }

  /** Adds the typed text when the user leaves the field, but not when they only switch to another application. */
  protected leave() {
    if (document.hasFocus()) this.add();
  }

  protected async confirmDelete(item: string) {
    const message = {
      textTemplate: 'popup-confirm.delete-confirm',
      replace: { item: { text: item, isEntityName: true } },
    };
    if (
      await askPopup(this.popoverController, {
        title: 'popup-confirm.title',
        message,
        confirmKey: 'popup-confirm.button-delete',
        isFinal: true,
      })
    )
      this.delete(item);
  }

  /** Searches for the text again: the list may have changed while the popup was open. */
  private delete(item: string) {
    const index = this.value?.indexOf(item) ?? -1;
    if (index >= 0) this.value = this.value?.toSpliced(index, 1);
  }
}
