import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  contentChild,
  ElementRef,
  input,
  output,
  TemplateRef,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { toDisplayedValue } from '@common/forms/form-controls';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import type { RadioGroupCustomEvent } from '@ionic/core/components';
import { TranslatePipe } from '@ngx-translate/core';

import { ReadonlyControlDirective } from './readonly-control.directive';

/** An option. Its texts are translation keys. */
export interface RadioItem<T = unknown> {
  id: string | number;
  /** ID of the row that contains the radio button and its texts. */
  rowId?: string;
  value: T;
  /** Icon at the start of the row. The radio button is then at the end. */
  iconClass?: string;
  label: string;
  disabled?: boolean;
  descriptiveEmphasisLabel?: string;
  descriptiveLabel?: string;
  descriptiveLabelArray?: string[];
}

/**
 * A group of radio buttons. An `<ng-template>` inside this component appears below the selected item and gets the item
 * as its context. Disabling the form control has no effect: use the input `disableItems`.
 */
@Component({
  selector: 'app-radio-group-block',
  imports: [IonItem, IonRadio, IonRadioGroup, NgTemplateOutlet, ReadonlyControlDirective, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  templateUrl: './radio-group-block.component.html',
  styleUrl: './choices.scss',
})
export class RadioGroupBlockComponent<T = unknown> extends ValueAccessorBase<T> {
  readonly label = input('');
  readonly boldLabel = input(false);
  /** Whether the label of the selected item is bold. */
  readonly enableLabelColorSelector = input(true);
  readonly radioItems = input<RadioItem<T>[]>([]);
  readonly disableItems = input(false);
  readonly readonly = input(false);

  readonly radioChange = output<T>();

  protected readonly additionalContent = contentChild(TemplateRef);
  /**
   * Index of the selected item. Ionic gets this index instead of the value: it only accepts strings and numbers, and
   * replaces an undefined value with a value of its own.
   */
  protected readonly selectedIndex = computed(() =>
    this.radioItems().findIndex(item => toDisplayedValue(item.value) === toDisplayedValue(this.value)),
  );
  private readonly group = viewChild.required<unknown, ElementRef<HTMLIonRadioGroupElement>>(IonRadioGroup, {
    read: ElementRef,
  });

  constructor() {
    super();
    afterRenderEffect(() => {
      const group = this.group().nativeElement;
      this.radioItems();
      this.disableItems();
      this.readonly();
      this.selectedIndex();
      // waits for the next frame: the group ignores a new value until Ionic has initialised it
      requestAnimationFrame(() => this.makeFocusable(group));
    });
  }

  protected choose({ detail, target, currentTarget }: RadioGroupCustomEvent<number>) {
    // events of controls in the additional content also arrive here
    if (target !== currentTarget) return;
    const { value } = this.radioItems()[detail.value];
    this.value = value;
    this.radioChange.emit(value);
    target.value = this.selectedIndex();
  }

  /**
   * Makes a radio button reachable with the keyboard. Ionic only does so when the value changes, not when the list of
   * radio buttons changes.
   */
  private makeFocusable(group: HTMLIonRadioGroupElement) {
    group.value = undefined;
    group.value = this.selectedIndex();
  }
}
