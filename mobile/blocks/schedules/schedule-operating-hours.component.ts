/*
 * Binds the controls of a `ScheduleTimeRangeForm` to a radio group and two time rows. It holds no
 * values of its own: the child fields write straight into the form's controls, and the form
 * decides which parts are visible. The time rows exist only while the form has a
 * `startEndTimeFormGroup`, and the next-day note only while `isOverlapNextDay()` is true as well.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { ScheduleTimeRangeForm } from '@common/schedules/schedule-time-range-form';
import { TranslatePipe } from '@ngx-translate/core';

import { RadioGroupBlockComponent } from '../fields/radio-group-block.component';
import { TimePickerStrComponent } from './time-picker-str.component';

/**
 * Prefix of the translation keys; the template appends the last part, such as `.label-start-time`.
 */
const TEXTS = 'schedules.section-operating-hours';

/** Edits the hours of a day, or of all days of a schedule. */
@Component({
  selector: 'app-schedule-operating-hours',
  imports: [RadioGroupBlockComponent, ReactiveFormsModule, TimePickerStrComponent, TranslatePipe],
  template: `
    @let form = editForm();
    @let controls = form.formGroup.controls;
    <app-radio-group-block
      [label]="texts + '.label-operating-hours'"
      [boldLabel]="true"
      [formControl]="controls.operatingHours"
      [radioItems]="form.operatingHoursItems"
      [readonly]="readonly()"
    />
    @if (controls.startEndTimeFormGroup?.controls; as times) {
      <app-time-picker-str
        fid="schedule-time-range-start"
        [label]="texts + '.label-start-time'"
        [formControl]="times.startTime"
        [readonly]="readonly()"
      />
      <app-time-picker-str
        fid="schedule-time-range-end"
        [label]="texts + '.label-end-time'"
        [formControl]="times.endTime"
        [readonly]="readonly()"
      />
      @if (form.isOverlapNextDay()) {
        <div class="next-day">{{ texts + '.label-next-day' | translate }}</div>
      }
    }
  `,
  styleUrl: './schedule-editors.scss',
})
export class ScheduleOperatingHoursComponent {
  readonly editForm = input.required<ScheduleTimeRangeForm>();
  /**
   * Only passed on to the fields; the form's controls aren't disabled by it.
   */
  readonly readonly = input(false);

  protected readonly texts = TEXTS;
}
