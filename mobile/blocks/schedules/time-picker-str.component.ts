/*
 * Adapts a time picker that works with `Date` objects to a form control that stores text. The text
 * is the only state: `time` parses it for the picker, and `choose` formats the picked time back
 * into it. Picking half past ten in the evening, for example, stores "22:30".
 */
import { Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { TranslatePipe } from '@ngx-translate/core';

import { TimePickerComponent } from '../fields/time-picker.component';

/** A row with a time of day. Its value is a text in 24-hour format, such as "22:00". */
@Component({
  selector: 'app-time-picker-str',
  imports: [FormsModule, TimePickerComponent, TranslatePipe],
  template: `
    <div class="time-row" role="group" [attr.aria-labelledby]="fid() + '-label'">
      <span [id]="fid() + '-label'">{{ label() | translate }}</span>
      <app-time-picker
        [fid]="fid()"
        [label]="label()"
        [withZone]="false"
        [hideMinutes]="hideMinutes()"
        [readonly]="readonly() || isControlDisabled()"
        [ngModel]="time()"
        (ngModelChange)="choose($event)"
      />
    </div>
  `,
  styleUrl: './schedule-editors.scss',
})
export class TimePickerStrComponent extends ValueAccessorBase<string> {
  readonly label = input('');
  /**
   * Also the base of the label's element id, to which the row's `aria-labelledby` refers, so it
   * has to be unique on the page.
   */
  readonly fid = input('');
  readonly readonly = input(false);
  readonly hideMinutes = input(false);

  protected readonly time = computed(() => DateTimeFormatter.parseDateTimeString(this.value));

  protected choose(time?: Date) {
    this.value = DateTimeFormatter.getTimeDateIn24HourFormat(time);
    // Marks the control as touched with the first choice, without waiting for a blur.
    this.touch();
  }
}
