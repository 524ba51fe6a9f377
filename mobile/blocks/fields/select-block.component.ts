import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { isSameEntity } from '@common/forms/form-controls';
import type { FormItemDef } from '@common/forms/form-item-def';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';

/** An entry that stands for its `id`. */
export interface SelectItem {
  id: string;
  /** Key of the text. */
  value: string;
}

/** A labelled field whose value is chosen in a popup. */
@Component({
  selector: 'app-select-block',
  imports: [IonSelect, IonSelectOption, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  styleUrl: './fields.scss',
  template: `
    @let error = errorMsg() | translate;
    <ion-select
      class="field"
      [class.readonly]="readonly()"
      [class]="error ? 'ion-invalid ion-touched ng-invalid ng-touched' : ''"
      labelPlacement="floating"
      [attr.aria-label]="label() | translate"
      [placeholder]="placeholder() | translate"
      [errorText]="error"
      [okText]="okText() | translate"
      [cancelText]="cancelText() | translate"
      [interfaceOptions]="{ header: selectTitle() | translate }"
      [compareWith]="isSameEntity"
      [disabled]="readonly() || disabled() || isControlDisabled()"
      [value]="value"
      (ionChange)="choose($event.detail.value)"
      (ionBlur)="touch()"
    >
      <div slot="label" [class]="labelClass()">{{ label() | translate }}</div>
      <!-- In elements of their own: the control kit would read a bare text as markup. -->
      @for (item of selectItems(); track item.id) {
        <ion-select-option [value]="item.id"><span>{{ item.value | translate }}</span></ion-select-option>
      }
      @for (item of items(); track item.value) {
        <ion-select-option [value]="item.value"><span>{{ item.label | translate }}</span></ion-select-option>
      }
    </ion-select>
  `,
})
export class SelectBlockComponent<T = unknown> extends ValueAccessorBase<T> {
  readonly label = input('');
  readonly labelClass = input('');
  readonly okText = input('popup-confirm.button-ok');
  readonly cancelText = input('popup-confirm.button-cancel');
  /** Heads the popup. */
  readonly selectTitle = input('');
  readonly placeholder = input('');
  readonly errorMsg = input('');
  readonly disabled = input(false);
  readonly readonly = input(false);
  readonly selectItems = input<SelectItem[]>();
  readonly items = input<FormItemDef<T>[]>();

  readonly valueChange = output<T>();

  protected readonly isSameEntity = isSameEntity;

  protected choose(value: T) {
    this.value = value;
    this.valueChange.emit(value);
  }
}
