import { Component, forwardRef, input, output, signal } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';

export interface SelectItem {
  id: string;
  /** Key of the text. */
  value: string;
}

/** A line below the header that says what is shown; with items, it is also where to choose that. */
@Component({
  selector: 'app-sub-banner',
  imports: [IonSelect, IonSelectOption, TranslatePipe],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SubBannerComponent), multi: true }],
  template: `
    @if (selectItems(); as items) {
      <ion-select
        [value]="value()"
        [disabled]="readonly()"
        [selectedText]="label() | translate"
        [okText]="okText() | translate"
        [cancelText]="cancelText() | translate"
        [interfaceOptions]="{ header: selectTitle() | translate }"
        [attr.aria-label]="selectTitle() | translate"
        (ionChange)="choose($event.detail.value)"
        (ionBlur)="onTouched()"
      >
        @for (item of items; track item.id) {
          <ion-select-option [value]="item.id">{{ item.value | translate }}</ion-select-option>
        }
      </ion-select>
    } @else {
      {{ label() | translate }}
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      min-height: var(--qv-touch);
      padding-inline: var(--qv-space-4);
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
    }
    ion-select {
      --highlight-height: 0;
      --padding-start: 0;
      --padding-end: 0;
      width: auto;
      min-height: var(--qv-touch);
      font-weight: var(--qv-bold);
    }
  `,
})
export class SubBannerComponent implements ControlValueAccessor {
  readonly label = input('');
  readonly okText = input('popup-confirm.button-ok');
  readonly cancelText = input('popup-confirm.button-cancel');
  readonly selectTitle = input('');
  readonly selectItems = input<SelectItem[]>();
  readonly readonly = input(false);

  readonly valueChange = output<string>();

  protected readonly value = signal('');
  protected onTouched = () => {};
  private onChange: (value: string) => void = () => {};

  writeValue(value?: string | null) {
    this.value.set(value ?? '');
  }

  registerOnChange(onChange: (value: string) => void) {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void) {
    this.onTouched = onTouched;
  }

  protected choose(value: string) {
    this.value.set(value);
    this.onChange(value);
    this.valueChange.emit(value);
  }
}
