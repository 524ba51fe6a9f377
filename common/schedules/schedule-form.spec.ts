import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppLocale } from '@common/core/app-locale';
import { DayEnum } from '@common/core/day-enum';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { FormUtils } from '@common/forms/form-utils';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import { ScheduleForm } from './schedule-form';
import { ScheduleOperatingHoursEnum } from './schedule-operating-hours-enum';
import { ScheduleTypeEnum } from './schedule-type-enum';
import { ScheduleMetaData, SiteSchedule, SiteScheduleReply } from './site-schedule';
import { WeeklyScheduleFormatter } from './weekly-schedule-formatter';

const { ACTIVE_ALL_DAY, ACTIVE_BETWEEN_HOURS, INACTIVE_ALL_DAY } = ScheduleOperatingHoursEnum;
const between = (startTime: string, endTime: string) => ({
  timeRangePeriod: 'activeBetweenStartTimeAndEndTime',
  startTime,
  endTime,
});
const allDays = (range: object) => Object.fromEntries(DayEnum.members.map(({ id }) => [id, range]));
const metaData: ScheduleMetaData = {
  maxLengthOfScheduleNames: 8,
  defaultSchedule: {
    schedule: { activeDays: ['monday'], activeTimeRange: between('08:00', '18:00') },
    weekSchedule: { schedulePerWeekdayMap: allDays({ timeRangePeriod: 'inactiveAllDay' }) },
  },
};

/** Formats the hours of a day as the page does. */
class TestForm extends ScheduleForm {
  hoursOf(day: DayEnum) {
    return WeeklyScheduleFormatter.getFormattedTimeRange(this.translateService, this.getEditedTimeRange(day)!);
  }
}

describe('ScheduleForm', () => {
  let edition: PageFormEditionService<TestForm>;

  beforeEach(() => {
    AppLocale.setLocale('en-us');
    const dependencies = {
      provide: DependenciesService,
      useFactory: () => ({
        translateService: TestBed.inject(TranslateService),
        formUtils: new FormUtils(TestBed.inject(TranslateService)),
      }),
    };
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), dependencies, EditionStateService, PageFormEditionService],
    });
    edition = TestBed.inject(Injector).get<PageFormEditionService<TestForm>>(PageFormEditionService);
  });

  function open(schedule: SiteScheduleReply) {
    const record = new SiteSchedule({ schedule, metaData });
    return { record, form: edition.init(new TestForm(TestBed.inject(DependenciesService), record)) };
  }

  it('shows hours past midnight on both days before saving, and removes them when the user discards the changes', () => {
    const { record, form } = open({
      id: 'bar',
      name: 'Bar',
      activeSchedule: 'week',
      weekSchedule: { schedulePerWeekdayMap: allDays({ timeRangePeriod: 'inactiveAllDay' }) },
    });
    const stored = record.prepareData();
    const monday = form.scheduleVariableDayForms.get(DayEnum.MONDAY)!.scheduleTimeRangeForm;
    monday.formGroup.controls.operatingHours.setValue(ACTIVE_BETWEEN_HOURS);
    expect(monday.formGroup.getRawValue().startEndTimeFormGroup).toEqual({ startTime: '08:00', endTime: '18:00' });
    monday.formGroup.controls.startEndTimeFormGroup!.setValue({ startTime: '22:00', endTime: '06:00' });
    expect([monday.isOverlapNextDay(), form.hoursOf(DayEnum.MONDAY), form.hoursOf(DayEnum.TUESDAY)]).toEqual([
      true,
      ...['10:00 PM - 11:59 PM', '12:00 AM - 6:00 AM'].map(text => text.replaceAll(' ', '\u00a0')),
    ]);
    expect(record.prepareData()).toEqual(stored);

    edition.cancelEdition();
    expect([
      form.hoursOf(DayEnum.MONDAY),
      form.hoursOf(DayEnum.TUESDAY),
      monday.formGroup.controls.startEndTimeFormGroup,
    ]).toEqual(['-', '-', undefined]);
  });

  it('validates and sends only the selected type, and preserves the other in case the user switches back', () => {
    const { form } = open({
      id: 'bar',
      name: 'Bar',
      activeSchedule: 'simple',
      schedule: { activeDays: ['friday'], activeTimeRange: { timeRangePeriod: 'activeAllDay' } },
    });
    const { scheduleType, scheduleSimpleTypeFormGroup: simple } = form.formGroup.controls;
    simple!.controls.scheduledDays.setValue([]);
    expect(form.formGroup.valid).toBe(false);
    scheduleType.setValue(ScheduleTypeEnum.WEEK);
    expect([form.formGroup.valid, form.getDataToSave().prepareData()]).toEqual([
      true,
      {
        id: 'bar',
        name: 'Bar',
        activeSchedule: 'week',
        weekSchedule: { schedulePerWeekdayMap: allDays({ timeRangePeriod: 'inactiveAllDay' }) },
      },
    ]);
    scheduleType.setValue(ScheduleTypeEnum.SIMPLE);
    simple!.controls.scheduledDays.setValue([DayEnum.SUNDAY, DayEnum.MONDAY]);
    simple!.controls.scheduleTimeRangeFormGroup.controls.operatingHours.setValue(ACTIVE_BETWEEN_HOURS);
    expect(form.getDataToSave().prepareData()).toMatchObject({
      activeSchedule: 'simple',
      schedule: { activeDays: ['monday', 'sunday'], activeTimeRange: between('08:00', '18:00') },
    });
  });

  it('shows changes of other users, even in hidden hours', () => {
    const { form } = open({
      id: 'bar',
      name: 'Bar',
      activeSchedule: 'simple',
      schedule: { activeDays: ['friday'], activeTimeRange: between('09:00', '10:00') },
    });
    const fresh = {
      id: 'bar',
      name: 'Cafe',
      activeSchedule: 'simple',
      schedule: { activeDays: ['monday'], activeTimeRange: between('11:00', '12:00') },
      weekSchedule: {
        schedulePerWeekdayMap: { ...allDays({ timeRangePeriod: 'activeAllDay' }), monday: between('01:00', '02:00') },
      },
    };
    edition.resetFormGroupOnDataRefresh(new SiteSchedule({ schedule: fresh, metaData }));
    expect(form.getDataToSave().prepareData()).toMatchObject({ name: 'Cafe', schedule: fresh.schedule });
    form.formGroup.controls.scheduleType.setValue(ScheduleTypeEnum.WEEK);
    expect([form.formGroup.valid, form.getDataToSave().prepareData()]).toMatchObject([
      true,
      { weekSchedule: fresh.weekSchedule },
    ]);
  });

  it('creates a schedule with the defaults of the service, and offers only the hours that its type supports', () => {
    const { form } = open({ name: '' });
    expect([
      form.isNew,
      form.formGroup.value.scheduleType,
      form.formGroup.valid,
      edition.editionStatus().isEdited,
    ]).toEqual([true, ScheduleTypeEnum.SIMPLE, false, false]);
    form.formGroup.controls.name.setValue('Nine char');
    expect(form.formGroup.valid).toBe(false);
    form.formGroup.controls.name.setValue('Eight ch');
    expect(edition.editionStatus()).toEqual({ isEdited: true, isValid: true, isSaving: false });
    const hoursOf = (items: { value: ScheduleOperatingHoursEnum }[]) => items.map(({ value }) => value);
    expect(hoursOf(form.scheduleTimeRangeForm.operatingHoursItems)).toEqual([ACTIVE_ALL_DAY, ACTIVE_BETWEEN_HOURS]);
    expect(
      hoursOf(form.scheduleVariableDayForms.get(DayEnum.SUNDAY)!.scheduleTimeRangeForm.operatingHoursItems),
    ).toEqual([INACTIVE_ALL_DAY, ACTIVE_ALL_DAY, ACTIVE_BETWEEN_HOURS]);
  });

  it('renames a schedule of an unknown type without changing anything else', () => {
    const read = { id: 'tide', name: 'Tide', activeSchedule: 'tidal', tides: ['high'] };
    const { form } = open(read);
    form.formGroup.controls.name.setValue('Ebb');
    const { scheduledDays } = form.formGroup.controls.scheduleSimpleTypeFormGroup!.controls;
    const proposed = scheduledDays.value;
    for (const days of [[], proposed]) scheduledDays.setValue(days);
    scheduledDays.markAsDirty();
    expect(form.getDataToSave().prepareData()).toEqual({ ...read, name: 'Ebb' });
  });
});
