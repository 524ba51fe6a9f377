import { Component, input, OnInit, output, ViewEncapsulation } from '@angular/core';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import type { CheckboxCustomEvent } from '@ionic/core/components';
import { TranslatePipe } from '@ngx-translate/core';

import { ReadonlyControlDirective } from './readonly-control.directive';

/** Vertical position of the checkbox if its label has several lines. */
export enum CheckboxAlignEnum {
  TOP = 'checkbox-align-top',
  MIDDLE = 'checkbox-align-middle',
}

export interface CheckboxOptions {
  checkboxAlign?: CheckboxAlignEnum;
  /** Puts the checkbox at the end of the row. This option is read only once: changing it later has no effect. */
  isCheckboxAfterLabel?: boolean;
  /** Icon at the start of the row. */
  iconClass?: string;
  /** Translation key of a text beside the label. Only shown together with `isCheckboxAfterLabel`. */
  additionalText?: string;
  allowLines?: boolean;
  labelBold?: boolean;
}

@Component({
  selector: 'app-checkbox-block',
  imports: [IonCheckbox, IonItem, ReadonlyControlDirective, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  styleUrl: './choices.scss',
  template: `
    @let options = checkboxOptions();
    @let additionalText = options.isCheckboxAfterLabel && options.additionalText;
    <ion-item [lines]="options.allowLines ? 'full' : 'none'" [appReadonlyControl]="readonly()">
      @if (options.iconClass) {
        <i slot="start" aria-hidden="true" [class]="options.iconClass"></i>
      }
      <ion-checkbox
        mode="md"
        [class]="options.checkboxAlign"
        [labelPlacement]="isAfterLabel ? 'start' : 'end'"
        [justify]="isAfterLabel ? 'space-between' : 'start'"
        [attr.alignment]="options.checkboxAlign === align.TOP ? 'start' : 'center'"
        [disabled]="readonly() || disabled() || isControlDisabled()"
        [checked]="!!value"
        (ionChange)="choose($event)"
      >
        <div class="choice-row" [class.choice-single-line]="additionalText">
          <span class="choice-label" [class.text-bold]="options.labelBold">{{ label() | translate }}</span>
          @if (additionalText) {
            <span class="choice-additional description-grayed">{{ additionalText | translate }}</span>
          }
        </div>
        <ng-content />
      </ion-checkbox>
    </ion-item>
  `,
})
export class CheckboxBlockComponent extends ValueAccessorBase<boolean> implements OnInit {
  readonly label = input('');
  readonly disabled = input(false);
  readonly readonly = input(false);
  readonly checkboxOptions = input<CheckboxOptions>({ checkboxAlign: CheckboxAlignEnum.MIDDLE });

  readonly valueChange = output<boolean>();

  protected readonly align = CheckboxAlignEnum;
  protected isAfterLabel = false;

  ngOnInit() {
    this.isAfterLabel = !!this.checkboxOptions().isCheckboxAfterLabel;
  }

  override writeValue(isChecked?: boolean | null) {
    super.writeValue(isChecked || false);
  }

  protected choose({ detail, target }: CheckboxCustomEvent) {
    this.value = detail.checked;
    this.valueChange.emit(detail.checked);
    target.checked = !!this.value;
  }
}
