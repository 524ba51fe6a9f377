/*
 * Edits a single time range, used both for one day of a weekly schedule and for the shared hours
 * of a simple schedule. Each handler writes one property of the range and then calls `report`,
 * which informs the form through the base class and the parent through `dayScheduleChange`. The
 * time pickers, the carried hours and the next-day note are left out while the range is active all
 * day.
 */
import { Component, computed, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import type { ScheduleTimeRange } from '@common/schedules/schedule-time-range';
import { TranslatePipe } from '@ngx-translate/core';

import { InputSegmentSelectComponent, SegmentOption } from '../fields/input-segment-select.component';
import { TimePickerComponent } from '../fields/time-picker.component';
import { CarriedHoursComponent } from './carried-hours.component';

/** Translated texts. */
export interface ScheduleTimeRangeTexts {
  /**
   * The paragraph below the choice shows this text or `activeBetween`, depending on the range. It
   * is also what tells the user the mode when the editor is read-only, because the choice itself
   * is then hidden.
   */
  activeAllDay?: string;
  activeBetween?: string;
}

const TEXTS = 'schedule-selector-component.active-hours';

/**
 * Lets the user edit the active hours of a day: all day, or from a start to an end time. Changes the given object
 * instead of a copy.
 */
@Component({
  selector: 'app-schedule-time-range',
  imports: [CarriedHoursComponent, FormsModule, InputSegmentSelectComponent, TimePickerComponent, TranslatePipe],
  template: `
    @if (range(); as range) {
      <h2>{{ keys + '.title' | translate }}</h2>
      @if (!readonly()) {
        <app-input-segment-select
          [options]="segments"
          [ngModel]="range.activeAllDay"
          (onValueChanged)="setAllDay(range, $event)"
        />
      }
      <p class="padded description-grayed">{{ range.activeAllDay ? texts().activeAllDay : texts().activeBetween }}</p>
      @if (!range.activeAllDay) {
        <app-carried-hours [hours]="carryOverTimeRange()" />
        <div class="time-row" role="group" aria-labelledby="schedule-time-range-start-label">
          <span id="schedule-time-range-start-label">{{ keys + '.label-start' | translate }}</span>
          <app-time-picker
            fid="schedule-time-range-start"
            [label]="keys + '.label-start'"
            [withZone]="false"
            [readonly]="readonly()"
            [ngModel]="range.startTime"
            (ngModelChange)="setStart(range, $event)"
          />
        </div>
        <div class="time-row" role="group" aria-labelledby="schedule-time-range-end-label">
          <span id="schedule-time-range-end-label">{{ keys + '.label-stop' | translate }}</span>
          <app-time-picker
            fid="schedule-time-range-end"
            [label]="keys + '.label-stop'"
            [withZone]="false"
            [readonly]="readonly()"
            [ngModel]="range.endTime"
            (ngModelChange)="setEnd(range, $event)"
          />
        </div>
        @if (range.scheduleEndsNextDay) {
          <div class="next-day">{{ keys + '.text-next-day' | translate }}</div>
        }
      }
    }
  `,
  styleUrl: './schedule-editors.scss',
})
export class ScheduleTimeRangeComponent extends ValueAccessorBase<ScheduleTimeRange> {
  /**
   * Fallback for use without a form binding; a value from the form takes precedence.
   */
  readonly daySchedule = input<ScheduleTimeRange>();
  readonly texts = input<ScheduleTimeRangeTexts>({});
  readonly readonly = input(false);
  /** The hours that continue from the previous day. */
  readonly carryOverTimeRange = input<string>();

  /**
   * Emits the object that was passed in, already changed. A listener gets no previous state to
   * compare it with.
   */
  readonly dayScheduleChange = output<ScheduleTimeRange>();

  protected readonly keys = TEXTS;
  /**
   * The values are written to `activeAllDay` as they are, so `true` has to stay with the all-day
   * label.
   */
  protected readonly segments: SegmentOption<boolean>[] = [
    { value: false, label: `${TEXTS}.button-between` },
    { value: true, label: `${TEXTS}.button-all-day` },
  ];
  /**
   * Yields the same reference after an edit, since the handlers change properties of the range and
   * don't replace it.
   */
  protected readonly range = computed(() => this.value ?? this.daySchedule());

  protected setAllDay(range: ScheduleTimeRange, isAllDay: boolean) {
    // The start and end times aren't cleared here. Choosing all day merely hides their pickers.
    range.activeAllDay = isAllDay;
    this.report(range);
  }

  /**
   * Runs for changes made in the picker; writing the model through `[ngModel]` doesn't trigger
   * `ngModelChange`. An undefined time is stored as it is.
   */
  protected setStart(range: ScheduleTimeRange, time?: Date) {
    range.startTime = time;
    this.report(range);
  }

  protected setEnd(range: ScheduleTimeRange, time?: Date) {
    // An end before the start isn't rejected here. The template reads `scheduleEndsNextDay` from
    // the range to tell the user about hours that run past midnight.
    range.endTime = time;
    this.report(range);
  }

  private report(range: ScheduleTimeRange) {
    // The reference is the same as before, so the change is reported explicitly instead of by
    // assigning a new value.
    this.reportSameValue(range);
    this.dayScheduleChange.emit(range);
  }
}
