import { Component, input, output } from '@angular/core';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';

import type { SelectItem } from './fields/select-block.component';

/** A line below the header that says what the page shows. With items it offers something else. */
@Component({
  selector: 'app-sub-banner',
  imports: [IonSelect, IonSelectOption, TranslatePipe],
  template: `
    @let text = label() | translate;
    @if (selectItems(); as items) {
      <ion-select
        [attr.aria-label]="(selectTitle() | translate) || null"
        [okText]="okText() | translate"
        [cancelText]="cancelText() | translate"
        [interfaceOptions]="{ header: selectTitle() | translate }"
        [disabled]="readonly() || isControlDisabled()"
        [value]="value"
        (ionChange)="choose($event.detail.value)"
        (ionBlur)="touch()"
      >
        <div slot="label">{{ text }}</div>
        @for (item of items; track item.id) {
          <ion-select-option [value]="item.id"><span>{{ item.value | translate }}</span></ion-select-option>
        }
      </ion-select>
    } @else {
      <div>{{ text }}</div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding-inline: var(--qv-space-4);
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
    }
    div {
      padding-block: var(--qv-space-3);
    }
    ion-select {
      --highlight-height: 0;
      width: fit-content;
      max-width: 100%;
      min-height: var(--qv-touch);
    }
    ion-select::part(label) {
      max-width: none;
    }
    // The label tells what is chosen.
    ion-select::part(text) {
      display: none;
    }
    ion-select::part(icon) {
      color: var(--qv-accent);
    }
  `,
})
export class SubBannerComponent extends ValueAccessorBase<string> {
  readonly label = input('');
  readonly okText = input('popup-confirm.button-ok');
  readonly cancelText = input('popup-confirm.button-cancel');
  /** Heads the popup. */
  readonly selectTitle = input('');
  readonly selectItems = input<SelectItem[]>();
  readonly readonly = input(false);

  readonly valueChange = output<string>();

  override writeValue(value?: string | null) {
    super.writeValue(value ?? '');
  }

  protected choose(id: string) {
    this.value = id;
    this.valueChange.emit(id);
  }
}
