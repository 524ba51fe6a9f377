/*
 * Renders one day's toggle and, while the day is enabled, its time range editor; a disabled day
 * shows just the hours carried over from the day before. Both editing paths end in `report`: the
 * toggle through `setEnabled`, the nested editor through its change event. `report` then informs
 * the form through the base class and the parent through the output.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import type { DayEnum } from '@common/core/day-enum';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { ScheduleSummaryService } from '@common/schedules/schedule-summary.service';
import type { ScheduleTimeRange } from '@common/schedules/schedule-time-range';

import { ToggleBlockComponent } from '../fields/toggle-block.component';
import { CarriedHoursComponent } from './carried-hours.component';
import { ScheduleTimeRangeComponent, ScheduleTimeRangeTexts } from './schedule-time-range.component';

/** Translated texts. */
export interface ScheduleDayDetailsTexts {
  label?: string;
  /**
   * Passed to the toggle only while the day is enabled.
   */
  descriptionEnabled?: string;
}

/** Lets the user edit the active hours of one day in a weekly schedule. Changes the given object instead of a copy. */
@Component({
  selector: 'app-schedule-day-details',
  imports: [CarriedHoursComponent, ScheduleTimeRangeComponent, ToggleBlockComponent],
  template: `
    @if (selectedDay(); as day) {
      @if (range(); as range) {
        <h2>{{ day.getStr() }}</h2>
        <app-toggle-block
          [label]="texts().label ?? ''"
          [descriptiveLabel]="range.enabled ? texts().descriptionEnabled : undefined"
          [readonly]="readonly()"
          [checked]="range.enabled"
          (toggle)="setEnabled(range, $event)"
        />
        @if (range.enabled) {
          <app-schedule-time-range
            [daySchedule]="range"
            [texts]="timeRangeTextsTexts()"
            [readonly]="readonly()"
            [carryOverTimeRange]="getCarried(range)"
            (dayScheduleChange)="report(range)"
          />
        } @else {
          <app-carried-hours [hours]="getCarried(range)" />
        }
      }
    }
  `,
  styleUrl: './schedule-editors.scss',
})
export class ScheduleDayDetailsComponent extends ValueAccessorBase<ScheduleTimeRange> {
  private readonly scheduleSummaryService = inject(ScheduleSummaryService);

  /**
   * Used when no value comes through the form binding. The template stays empty until both a range
   * and `selectedDay` are there.
   */
  readonly daySchedule = input<ScheduleTimeRange>();
  readonly selectedDay = input<DayEnum>();
  readonly readonly = input(false);
  readonly texts = input<ScheduleDayDetailsTexts>({});
  readonly timeRangeTextsTexts = input<ScheduleTimeRangeTexts>({});

  /**
   * Emits after each change of the day or its hours. The parent then recalculates the hours that continue into the next
   * day.
   */
  readonly dayScheduleChange = output<ScheduleTimeRange>();

  /**
   * The form value wins over the input, which counts only while the value is null or undefined.
   */
  protected readonly range = computed(() => this.value ?? this.daySchedule());

  protected setEnabled(range: ScheduleTimeRange, isEnabled: boolean) {
    range.enabled = isEnabled;
    this.report(range);
  }

  /**
   * A method instead of a computed: the range is edited in place, so a computed that depends on
   * its reference alone would keep the old text.
   */
  protected getCarried(range: ScheduleTimeRange) {
    return this.scheduleSummaryService.getFormattedCarryTimeRange(range);
  }

  /**
   * The nested editor has already changed this same object when it calls here, so the template
   * passes `range` and ignores the event's payload.
   */
  protected report(range: ScheduleTimeRange) {
    this.reportSameValue(range);
    this.dayScheduleChange.emit(range);
  }
}
