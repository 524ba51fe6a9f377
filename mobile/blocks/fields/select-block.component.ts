import { Component, computed, inject, input, output, ViewEncapsulation } from '@angular/core';
import { isSameEntity, toDisplayedValue } from '@common/forms/form-controls';
import type { FormItemDef } from '@common/forms/form-item-def';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { ChoiceSheetService } from '../choice-sheet.service';

/** An option: the form gets its `id`, the user sees its `value`. */
export interface SelectItem<T = string> {
  id: T;
  /** Translation key. */
  value: string;
}

/** A labelled field. The user selects its value in a sheet. */
@Component({
  selector: 'app-select-block',
  imports: [TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  styleUrl: './fields.scss',
  template: `
    @let error = errorMsg() | translate;
    @let text = chosenText() ? (chosenText()! | translate) : '';
    <button
      type="button"
      class="field select"
      aria-haspopup="dialog"
      [attr.aria-describedby]="error ? errorId : null"
      [class.readonly]="readonly()"
      [class.ion-invalid]="error"
      [class.is-empty]="!text && !placeholder()"
      [disabled]="readonly() || disabled() || isControlDisabled()"
      (click)="choose()"
      (blur)="touch()"
    >
      <span class="field-label" [class]="labelClass()">{{ label() | translate }}</span>
      <span class="field-value" [class.field-placeholder]="!text">{{ text || (placeholder() | translate) }}</span>
      <i aria-hidden="true" class="qv-carat-down"></i>
    </button>
    @if (error) {
      <div class="field-bottom">
        <span class="field-error" role="alert" [id]="errorId"
          ><i aria-hidden="true" class="qv-alert"></i>{{ error }}</span
        >
      </div>
    }
  `,
})
export class SelectBlockComponent<T = unknown> extends ValueAccessorBase<T> {
  private readonly choiceSheet = inject(ChoiceSheetService);
  private readonly translateService = inject(TranslateService);

  readonly label = input('');
  readonly labelClass = input('');
  readonly cancelText = input('popup-confirm.button-cancel');
  /** Title of the sheet. Without it, the label is used. */
  readonly selectTitle = input('');
  readonly placeholder = input('');
  readonly errorMsg = input('');
  readonly disabled = input(false);
  readonly readonly = input(false);
  readonly selectItems = input<SelectItem<T>[]>();
  readonly items = input<FormItemDef<T>[]>();

  readonly valueChange = output<T>();

  private readonly options = computed(() => [
    ...(this.selectItems() ?? []).map(({ id, value }) => ({ value: id, label: value })),
    ...(this.items() ?? []).map(({ value, label }) => ({ value, label })),
  ]);
  private readonly selectedIndex = computed(() =>
    this.options().findIndex(({ value }) => isSameEntity(value, this.value)),
  );
  protected readonly chosenText = computed(() => this.options()[this.selectedIndex()]?.label);

  protected async choose() {
    const options = this.options();
    const translate = (key: string) => (key ? (this.translateService.instant(key) as string) : '');
    const chosen = await this.choiceSheet.choose({
      title: translate(this.selectTitle() || this.label()),
      closeText: translate(this.cancelText()),
      options: options.map(({ label }) => translate(label)),
      chosen: this.selectedIndex(),
    });
    if (chosen === undefined) return;
    const { value } = options[chosen];
    // nothing changes if the user selects the same option again. Exception: an unknown enum value is displayed as the
    // default option, and selecting that option replaces the unknown value.
    if (chosen === this.selectedIndex() && toDisplayedValue(this.value) === (this.value ?? undefined)) return;
    this.value = value;
    this.valueChange.emit(value);
  }
}
