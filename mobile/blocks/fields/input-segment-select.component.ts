import { Component, computed, input, output } from '@angular/core';
import { isSameEntity } from '@common/forms/form-controls';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';

import { ReadonlyControlDirective } from './readonly-control.directive';

export interface SegmentOption<T = unknown> {
  value: T;
  /** Key of the text. */
  label: string;
}

/** A few choices side by side. */
@Component({
  selector: 'app-input-segment-select',
  imports: [IonLabel, IonSegment, IonSegmentButton, ReadonlyControlDirective, TranslatePipe],
  template: `
    @if (label(); as text) {
      <div class="label">{{ text | translate }}</div>
    }
    <!-- By their places: the control kit compares texts and numbers only. -->
    <ion-segment mode="ios" [appReadonlyControl]="readonly()" [attr.aria-label]="label() ? (label()! | translate) : null" [disabled]="isControlDisabled()" [value]="place()" (ionChange)="choose(+$event.detail.value!)">
      @for (option of options(); track $index) {
        <ion-segment-button mode="ios" [value]="$index" [attr.tabindex]="readonly() ? -1 : null">
          <ion-label>{{ option.label | translate }}</ion-label>
        </ion-segment-button>
      }
    </ion-segment>
  `,
  styles: `
    :host {
      display: block;
    }
    .label {
      margin-bottom: var(--qv-space-2);
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
    }
    ion-segment {
      --background: var(--qv-line);
    }
    ion-segment-button {
      --indicator-color: var(--qv-surface);
      --color-checked: var(--qv-accent);
      --padding-start: var(--qv-space-1);
      --padding-end: var(--qv-space-1);
      min-height: 44px;
    }
    ion-label {
      margin-inline: 0;
      hyphens: auto;
      white-space: normal;
    }
  `,
})
export class InputSegmentSelectComponent<T = unknown> extends ValueAccessorBase<T> {
  readonly label = input<string>();
  readonly readonly = input(false);
  readonly options = input<SegmentOption<T>[]>([]);

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onValueChanged = output<T>();

  protected readonly place = computed(() => {
    const place = this.options().findIndex(option => isSameEntity(option.value, this.value));
    return place < 0 ? undefined : place;
  });

  protected choose(place: number) {
    const { value } = this.options()[place];
    this.value = value;
    this.onValueChanged.emit(value);
  }
}
