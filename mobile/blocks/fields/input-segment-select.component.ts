/*
 * Lets the user pick one option from a row of buttons and acts as a form control for the value of
 * that option. Values can be of any type, so the segment works with positions in the list:
 * `selectedIndex` turns the current value into a position, and `choose` turns the position from
 * Ionic's change event back into a value. The list of options is thus the shared key for both
 * directions. A choice first updates the control's value and then the output.
 */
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
  /** Translation key. */
  label: string;
}

/** A few options side by side, of which the user selects one. */
@Component({
  selector: 'app-input-segment-select',
  imports: [IonLabel, IonSegment, IonSegmentButton, ReadonlyControlDirective, TranslatePipe],
  template: `
    @if (label(); as text) {
      <div class="label">{{ text | translate }}</div>
    }
    <!-- The values are indexes, because Ionic only compares strings and numbers. -->
    <ion-segment
      mode="ios"
      [appReadonlyControl]="readonly()"
      [attr.aria-label]="label() ? (label()! | translate) : null"
      [disabled]="isControlDisabled()"
      [value]="selectedIndex()"
      (ionChange)="choose(+$event.detail.value!)"
    >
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
      padding: var(--qv-space-2) var(--qv-edge) 0;
      font-weight: var(--qv-bold);
    }
    ion-segment {
      --background: var(--qv-surface);
      box-sizing: border-box;
      width: auto;
      margin: var(--qv-space-2) var(--qv-edge) var(--qv-space-3);
      padding: 0;
      border: 1px solid var(--qv-border);
      border-radius: var(--qv-radius-m);
      overflow: hidden;
    }
    ion-segment-button {
      --border-radius: 0;
      --border-width: 0;
      --indicator-color: transparent;
      --indicator-box-shadow: none;
      --color: var(--qv-text);
      --color-checked: var(--qv-accent);
      --margin-top: 0;
      --margin-bottom: 0;
      --padding-start: 2px;
      --padding-end: 2px;
      min-width: 0;
      min-height: 44px;
      margin: 0;
      font-size: var(--qv-text-small);
      font-weight: var(--qv-bold);
    }
    ion-segment-button + ion-segment-button {
      border-inline-start: 1px solid var(--qv-border);
    }
    .segment-button-checked {
      background: var(--qv-accent-wash);
    }
    ion-label {
      margin: 0;
      line-height: 1.15;
      hyphens: auto;
      overflow-wrap: anywhere;
      white-space: normal;
    }
  `,
})
export class InputSegmentSelectComponent<T = unknown> extends ValueAccessorBase<T> {
  /**
   * Serves as the visible heading and as the accessible name of the segment. Without it, both are
   * left out.
   */
  readonly label = input<string>();
  readonly readonly = input(false);
  /**
   * The order matters, because a position in this list is what the segment receives and reports.
   */
  readonly options = input<SegmentOption<T>[]>([]);

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onValueChanged = output<T>();

  /**
   * Position of the first option that matches the value: if the second of three options matches,
   * the result is 1.
   */
  protected readonly selectedIndex = computed(() => {
    const index = this.options().findIndex(option => isSameEntity(option.value, this.value));
    // `findIndex` returns -1 if no option matches. No button has that value, so the segment gets
    // undefined instead and shows no selection.
    return index < 0 ? undefined : index;
  });

  /**
   * Expects a position within the current options: the destructuring throws if there is no option
   * at `index`.
   */
  protected choose(index: number) {
    const { value } = this.options()[index];
    // Set before the output emits, so that a listener that reads this component finds the new
    // value.
    this.value = value;
    this.onValueChanged.emit(value);
  }
}
