/*
 * Edits a whole schedule: an optional on/off toggle, a choice between the simple and the weekly
 * type, and the editor for the chosen type. The simple type has one time range and a checkbox per
 * day; the weekly type lists the days and leaves their editing to whoever handles the selected
 * day. The edits made here end in `change`, which copies the chosen type into the schedule,
 * updates the validation message and reports the object. `chosenType` is therefore set before
 * `change` runs.
 */
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DayEnum } from '@common/core/day-enum';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { ScheduleSummaryService } from '@common/schedules/schedule-summary.service';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';
import type { SiteSchedule } from '@common/schedules/site-schedule';
import { TranslatePipe } from '@ngx-translate/core';

import { CheckboxBlockComponent } from '../fields/checkbox-block.component';
import { DescriptiveParagraphComponent } from '../descriptive-paragraph.component';
import { InputSegmentSelectComponent, SegmentOption } from '../fields/input-segment-select.component';
import { ToggleBlockComponent } from '../fields/toggle-block.component';
import { ScheduleDaysComponent } from './schedule-days.component';
import { ScheduleTimeRangeComponent, ScheduleTimeRangeTexts } from './schedule-time-range.component';

/** Translated texts, all optional. */
export interface ScheduleSelectorTexts {
  /**
   * Heading above the list of days, for the weekly type.
   */
  variableDescription?: string;
  /**
   * Shown at the toggle while the schedule is on. Without a toggle, this text and
   * `emphasisEnabled` form a paragraph above the editor, if at least one of them is set.
   */
  descriptionEnabled?: string;
  descriptionDisabled?: string;
  emphasisEnabled?: string;
  emphasisDisabled?: string;
}

/**
 * Lets the user edit the schedule of a network or of Power over Ethernet. Changes the given object instead of a copy.
 * The page has to save the schedule, and to open the details of a day when `selectedDayChange` emits.
 */
@Component({
  selector: 'app-schedule-selector',
  imports: [
    CheckboxBlockComponent,
    DescriptiveParagraphComponent,
    FormsModule,
    InputSegmentSelectComponent,
    ScheduleDaysComponent,
    ScheduleTimeRangeComponent,
    ToggleBlockComponent,
    TranslatePipe,
  ],
  template: `
    @if (edited(); as schedule) {
      @let isOn = schedule.activeSchedule.shown !== types.NONE;
      @if (showToggle()) {
        <app-toggle-block
          label="schedule-selector-component.toggle-label"
          [checked]="isOn"
          [descriptiveLabel]="isOn ? texts().descriptionEnabled : texts().descriptionDisabled"
          [descriptiveEmphasisLabel]="isOn ? texts().emphasisEnabled : texts().emphasisDisabled"
          [readonly]="readonly()"
          (toggle)="switch(schedule, $event)"
        />
      } @else if (texts().emphasisEnabled || texts().descriptionEnabled) {
        <app-descriptive-paragraph
          [descriptiveLabel]="texts().emphasisEnabled"
          [descriptiveEmphasisLabel]="texts().descriptionEnabled"
        />
      }
      @if (!showToggle() || isOn) {
        <app-input-segment-select
          [options]="segments"
          [readonly]="readonly()"
          [ngModel]="chosenType()"
          (onValueChanged)="choose(schedule, $event)"
        />
        @if (chosenType() === types.WEEK) {
          <h2>{{ texts().variableDescription }}</h2>
          <app-schedule-days [days]="getDays(schedule)" (selectedDayChange)="selectedDayChange.emit($event)" />
        } @else {
          <app-schedule-time-range
            [daySchedule]="schedule.simpleSchedule.activeTimeRange"
            [texts]="timeRangeTexts()"
            [readonly]="readonly()"
            (dayScheduleChange)="change(schedule)"
          />
          @for (day of allDays; track day) {
            <app-checkbox-block
              [label]="day.getStr()"
              [checkboxOptions]="{ isCheckboxAfterLabel: true }"
              [readonly]="readonly()"
              [ngModel]="schedule.simpleSchedule.scheduledDays.includes(day)"
              (valueChange)="select(schedule, day, $event)"
            />
          }
          <div class="error" role="alert">{{ validationMessage() | translate }}</div>
        }
      }
    }
  `,
  styleUrl: './schedule-editors.scss',
})
export class ScheduleSelectorComponent extends ValueAccessorBase<SiteSchedule> {
  private readonly scheduleSummaryService = inject(ScheduleSummaryService);

  /**
   * Used only while the form binding supplies no value.
   */
  readonly schedule = input<SiteSchedule>();
  readonly texts = input<ScheduleSelectorTexts>({});
  readonly timeRangeTexts = input<ScheduleTimeRangeTexts>({});
  readonly readonly = input(false);
  /** Whether the user can switch the schedule off. */
  readonly showToggle = input(false);

  readonly selectedDayChange = output<DayEnum>();

  protected readonly types = ScheduleTypeEnum;
  protected readonly allDays = DayEnum.members;
  /**
   * NONE isn't offered as a segment, because switching off is the toggle's task. The labels are
   * read once, when the component is created.
   */
  protected readonly segments: SegmentOption<ScheduleTypeEnum>[] = [ScheduleTypeEnum.SIMPLE, ScheduleTypeEnum.WEEK].map(
    value => ({ value, label: value.getLabel() }),
  );
  /**
   * The object that the template and the handlers work on. Nothing is rendered while it is
   * undefined, so handlers called from the template can rely on it.
   */
  protected readonly edited = computed(() => this.value ?? this.schedule());
  /**
   * Starts from the type of the edited schedule, but `choose` can overwrite it. `change` copies it
   * back into the schedule.
   */
  protected readonly chosenType = linkedSignal(() => this.edited()?.activeSchedule);
  /**
   * Set in `change` only, so opening a schedule doesn't validate it; the first edit does.
   */
  protected readonly validationMessage = signal('');

  /**
   * Switches the schedule on or off. When it is switched on, its type is "week" if only the weekly schedule has active
   * days, and otherwise "simple".
   */
  protected switch(schedule: SiteSchedule, isOn: boolean) {
    const { simpleSchedule, weekSchedule } = schedule;
    // Example: no active day in the simple schedule and Monday active in the weekly one gives
    // WEEK. If both have active days, or neither has, the result is SIMPLE.
    const kind =
      simpleSchedule.activeDays.length || !weekSchedule.isAnyDayActive()
        ? ScheduleTypeEnum.SIMPLE
        : ScheduleTypeEnum.WEEK;
    // Switching off only changes the type. The days and hours of both schedules aren't touched
    // here, so the rule above can pick a type from them when the schedule is switched on again.
    this.choose(schedule, isOn ? kind : ScheduleTypeEnum.NONE);
  }

  protected choose(schedule: SiteSchedule, type: ScheduleTypeEnum) {
    // Has to come before `change`, which would otherwise write the previous type into the
    // schedule.
    this.chosenType.set(type);
    this.change(schedule);
  }

  protected select({ simpleSchedule }: SiteSchedule, day: DayEnum, isSelected: boolean) {
    // The day is removed first even when it is being selected, so it can't end up in the list
    // twice. The list is in the order of selection, not of the week: with Monday and Tuesday
    // scheduled, clearing and selecting Monday again gives Tuesday, Monday.
    const others = simpleSchedule.scheduledDays.filter(other => other !== day);
    simpleSchedule.scheduledDays = isSelected ? [...others, day] : others;
    // `edited()` is the same object that the template passed in; the parameter is destructured, so
    // the whole schedule is fetched here. It can't be undefined, because the checkboxes are
    // rendered only if it exists.
    this.change(this.edited()!);
  }

  /**
   * The rows follow the insertion order of the map. The texts are formatted anew on each call, so
   * hours that were edited in place elsewhere show up the next time this view is checked.
   */
  protected getDays({ weekSchedule }: SiteSchedule) {
    return Array.from(weekSchedule.schedulePerWeekdayMap, ([day, range]) => ({
      day,
      hours: this.scheduleSummaryService.getFormattedVariableTimeRange(range),
    }));
  }

  protected change(schedule: SiteSchedule) {
    // Comes before the check below, so that `isWithoutDay` is read from a schedule that already
    // has the new type.
    schedule.activeSchedule = this.chosenType() ?? schedule.activeSchedule;
    // A missing day produces a message but doesn't stop the report: the parent still receives the
    // schedule and has to check it before saving. The message is visible only in the editor of the
    // simple type.
    this.validationMessage.set(schedule.isWithoutDay ? 'schedule-selector-component.error-no-day-selected' : '');
    this.reportSameValue(schedule);
  }
}
