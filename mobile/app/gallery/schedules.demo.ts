import { Component, inject } from '@angular/core';
import { FormControl, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { DayEnum } from '@common/core/day-enum';
import { DependenciesService } from '@common/forms/dependencies.service';
import { ScheduleTimeRangeForm } from '@common/schedules/schedule-time-range-form';
import { ScheduleSummaryComponent } from '@common/schedules/schedule-summary.component';
import { ScheduleTimeRange } from '@common/schedules/schedule-time-range';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';
import { SiteSchedule } from '@common/schedules/site-schedule';
import { CarriedHoursComponent } from '@mobile/blocks/schedules/carried-hours.component';
import { ScheduleDayDetailsComponent } from '@mobile/blocks/schedules/schedule-day-details.component';
import { ScheduleDaysComponent } from '@mobile/blocks/schedules/schedule-days.component';
import { ScheduleOperatingHoursComponent } from '@mobile/blocks/schedules/schedule-operating-hours.component';
import { ScheduleSelectorComponent } from '@mobile/blocks/schedules/schedule-selector.component';
import { ScheduleTimeRangeComponent } from '@mobile/blocks/schedules/schedule-time-range.component';
import { TimePickerStrComponent } from '@mobile/blocks/schedules/time-picker-str.component';

const NIGHT = { enabled: true, activeAllDay: false, startTime: '22:00', endTime: '02:00' };

@Component({
  selector: 'app-schedules-demo',
  imports: [
    CarriedHoursComponent,
    FormsModule,
    ReactiveFormsModule,
    ScheduleDayDetailsComponent,
    ScheduleDaysComponent,
    ScheduleOperatingHoursComponent,
    ScheduleSelectorComponent,
    ScheduleSummaryComponent,
    ScheduleTimeRangeComponent,
    TimePickerStrComponent,
  ],
  providers: [DependenciesService],
  template: `
    <app-schedule-selector [schedule]="fixed" [showToggle]="true" [texts]="texts" [timeRangeTexts]="timeRangeTexts" />
    <p class="ion-padding">
      lib-schedule-summary: <lib-schedule-summary [schedule]="fixed" /> <br /><lib-schedule-summary
        [schedule]="variable"
      /><br /><lib-schedule-summary />
    </p>
    <app-schedule-selector
      [schedule]="variable"
      [texts]="texts"
      [timeRangeTexts]="timeRangeTexts"
      (selectedDayChange)="day = $event"
    />
    <app-schedule-day-details
      [daySchedule]="variable.weekSchedule.getTimeRangeForDay(day)"
      [selectedDay]="day"
      [texts]="{ label: 'Active on this day', descriptionEnabled: 'The network can be used.' }"
      [timeRangeTextsTexts]="timeRangeTexts"
      (dayScheduleChange)="variable.weekSchedule.updateCarryingHours()"
    />
    <app-schedule-selector [schedule]="variable" [readonly]="true" [showToggle]="true" [texts]="texts" />
    <app-schedule-days [days]="days" />
    <app-carried-hours hours="12:00 AM - 2:00 AM" />
    <app-schedule-time-range [daySchedule]="range" [readonly]="true" [texts]="timeRangeTexts" />
    <app-schedule-operating-hours [editForm]="hours" />
    <app-schedule-operating-hours [editForm]="hours" [readonly]="true" />
    <app-time-picker-str label="Empty" fid="gallery-time" [formControl]="time" />
  `,
})
export default class SchedulesDemo {
  protected readonly texts = {
    variableDescription: 'Days of the week',
    descriptionEnabled: 'The network follows the hours below.',
    descriptionDisabled: 'The network is always on.',
  };
  protected readonly timeRangeTexts = {
    activeAllDay: 'Active the whole day.',
    activeBetween: 'Active between these hours.',
  };
  protected readonly fixed = newSchedule({
    activeSchedule: 'simple',
    schedule: {
      activeDays: ['monday', 'friday'],
      activeTimeRange: { enabled: true, startTime: '20:00', endTime: '23:30' },
    },
  });
  protected readonly variable = newSchedule({
    activeSchedule: 'week',
    weekSchedule: {
      schedulePerWeekdayMap: Object.fromEntries(
        DayEnum.members.map(({ id }, index) => [id, { ...NIGHT, enabled: index > 2 }]),
      ),
    },
  });
  protected readonly range = new ScheduleTimeRange(NIGHT, true);
  protected readonly hours = new ScheduleTimeRangeForm(
    inject(DependenciesService),
    new ScheduleTimeRange(NIGHT, true),
    ScheduleTypeEnum.WEEK,
  );
  protected readonly time = new FormControl('');
  protected readonly days = [
    { day: DayEnum.MONDAY, hours: '-' },
    { day: DayEnum.TUESDAY, hours: '12:00 AM - 2:00 AM, 10:00 PM - 11:59 PM' },
  ];
  protected day = DayEnum.SATURDAY;

  constructor() {
    this.hours.createFormGroup();
    this.hours.formGroup.controls.operatingHours.valueChanges.subscribe(() => this.hours.onAfterFormGroupReset());
  }
}

function newSchedule(schedule: object) {
  return new SiteSchedule({ schedule, useLegacyTimeRange: true });
}
