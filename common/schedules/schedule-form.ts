import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { CustomValidators } from '@common/core/custom-validators';
import { DayEnum } from '@common/core/day-enum';
import { deepClone, deepEqual } from '@common/core/records';
import type { Observable } from 'rxjs';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';

import type { ScheduleTimeRange } from './schedule-time-range';
import { ScheduleTimeRangeForm, ScheduleTimeRangeFormGroup } from './schedule-time-range-form';
import { ScheduleTypeEnum } from './schedule-type-enum';
import { ScheduleVariableDayForm, ScheduleVariableDayFormGroup } from './schedule-variable-day-form';
import type { SiteSchedule } from './site-schedule';
import type { WeekSchedule } from './week-schedule';

type SimpleTypeGroup = FormGroup<{
  scheduledDays: FormControl<DayEnum[]>;
  scheduleTimeRangeFormGroup: ScheduleTimeRangeFormGroup;
}>;
type VariableDaysGroup = FormGroup<Record<string, ScheduleVariableDayFormGroup>>;

/**
 * Contains only the group for the selected `scheduleType`: `scheduleSimpleTypeFormGroup` or
 * `scheduleVariableDaysFormGroup`.
 */
export type ScheduleFormGroup = FormGroup<{
  name: FormControl<string>;
  scheduleType: FormControl<ScheduleTypeEnum>;
  scheduleSimpleTypeFormGroup?: SimpleTypeGroup;
  scheduleVariableDaysFormGroup?: VariableDaysGroup;
}>;

/** The form of a named schedule. Leaves the given schedule unchanged: `getDataToSave` writes to a copy. */
export class ScheduleForm extends FormModelBase<ScheduleFormGroup, SiteSchedule> {
  readonly scheduleTypeItems = this.formUtils.toFormItemsDef([ScheduleTypeEnum.SIMPLE, ScheduleTypeEnum.WEEK]);
  readonly daysCheckboxItems = this.formUtils.toFormItemsDef(DayEnum.members);
  readonly scheduleVariableDayForms = new Map<DayEnum, ScheduleVariableDayForm>();
  scheduleTimeRangeForm!: ScheduleTimeRangeForm;

  private simpleTypeGroup!: SimpleTypeGroup;
  private variableDaysGroup!: VariableDaysGroup;
  /** The weekly schedule with unsaved changes. Each day includes the hours that continue from the previous day. */
  private editedWeek: WeekSchedule;

  constructor(
    dependenciesService: DependenciesService,
    public schedule: SiteSchedule,
  ) {
    super('scheduleForm', dependenciesService);
    this.editedWeek = deepClone(schedule.weekSchedule);
  }

  override get isNew() {
    return !this.schedule.id;
  }

  override get entityName() {
    return this.formGroup.controls.name.value;
  }

  override initContent() {
    const { metaData, simpleSchedule, weekSchedule } = this.schedule;
    this.scheduleTimeRangeForm = new ScheduleTimeRangeForm(
      this.dependenciesService,
      simpleSchedule.activeTimeRange,
      ScheduleTypeEnum.SIMPLE,
      metaData,
    );
    for (const [day, range] of weekSchedule.schedulePerWeekdayMap) {
      const form = new ScheduleVariableDayForm(this.dependenciesService, range, metaData);
      form.initContent();
      this.scheduleVariableDayForms.set(day, form);
    }
  }

  createFormGroup() {
    const { activeSchedule, maxLengthOfScheduleNames, simpleSchedule } = this.schedule;
    this.simpleTypeGroup = new FormGroup({
      scheduledDays: new FormControl(simpleSchedule.scheduledDays, {
        nonNullable: true,
        validators: Validators.required,
      }),
      scheduleTimeRangeFormGroup: this.scheduleTimeRangeForm.createFormGroup(),
    });
    this.variableDaysGroup = new FormGroup(
      Object.fromEntries(
        Array.from(this.scheduleVariableDayForms, ([day, form]) => [String(day.id), form.createFormGroup()]),
      ),
    );
    this.formGroup = new FormGroup({
      name: new FormControl('', {
        nonNullable: true,
        validators: [Validators.required, Validators.maxLength(maxLengthOfScheduleNames)],
      }),
      scheduleType: new FormControl(activeSchedule, { nonNullable: true, validators: Validators.required }),
      scheduleSimpleTypeFormGroup: this.simpleTypeGroup,
      scheduleVariableDaysFormGroup: this.variableDaysGroup,
    }) as ScheduleFormGroup;
    return this.formGroup;
  }

  getDefaultFormData() {
    const { activeSchedule, name, simpleSchedule } = this.schedule;
    return {
      name,
      scheduleType: activeSchedule.shown === ScheduleTypeEnum.NONE ? ScheduleTypeEnum.SIMPLE : activeSchedule,
      scheduleSimpleTypeFormGroup: {
        scheduledDays: simpleSchedule.scheduledDays,
        scheduleTimeRangeFormGroup: this.scheduleTimeRangeForm.getDefaultFormData(),
      },
      scheduleVariableDaysFormGroup: Object.fromEntries(
        Array.from(this.scheduleVariableDayForms, ([day, form]) => [String(day.id), form.getDefaultFormData()]),
      ),
    };
  }

  getDataToSave(schedule = copyToEdit(this.schedule)) {
    const { name, scheduleType, scheduleSimpleTypeFormGroup, scheduleVariableDaysFormGroup } = this.formGroup.controls;
    schedule.name = name.value;
    const { isOfUnknownKind, simpleSchedule } = schedule;
    const originalSettings = simpleSchedule.prepareData();
    if (scheduleSimpleTypeFormGroup) {
      simpleSchedule.scheduledDays = scheduleSimpleTypeFormGroup.controls.scheduledDays.value;
      this.scheduleTimeRangeForm.getDataToSave(simpleSchedule.activeTimeRange);
    }
    // if this version doesn't know the type of the schedule and the user only changes its name, keep everything else
    if (isOfUnknownKind && !scheduleType.dirty && deepEqual(simpleSchedule.prepareData(), originalSettings))
      return schedule;
    schedule.activeSchedule = scheduleType.value;
    if (scheduleVariableDaysFormGroup) this.writeVariableDays(schedule.weekSchedule);
    return schedule;
  }

  override refreshData(schedule: SiteSchedule) {
    this.schedule = schedule;
    this.editedWeek = deepClone(schedule.weekSchedule);
    this.scheduleTimeRangeForm.refreshData(schedule.simpleSchedule.activeTimeRange);
    this.forEachDay(schedule.weekSchedule, (form, range) => form.refreshData(range));
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    this.scheduleTimeRangeForm.addCustomFormSubscriptions(list);
    for (const form of this.scheduleVariableDayForms.values()) form.addCustomFormSubscriptions(list);
    this.addOnControlChanges(list, this.variableDaysGroup, () => this.onScheduleVariableDaysChange());
    this.addOnControlChanges(list, this.formGroup.controls.scheduleType, type => this.onScheduleTypeChange(type));
  }

  override onAfterFormGroupReset() {
    this.scheduleTimeRangeForm.onAfterFormGroupReset();
    for (const form of this.scheduleVariableDayForms.values()) form.onAfterFormGroupReset();
    this.onScheduleVariableDaysChange();
  }

  override getErrorStrKey({ errors }: AbstractControl) {
    return CustomValidators.getErrorStr(errors);
  }

  protected onScheduleVariableDaysChange() {
    this.writeVariableDays(this.editedWeek);
    this.editedWeek.updateCarryingHours();
  }

  /** Returns the edited hours of a day, including those that continue from the previous day. */
  protected getEditedTimeRange(day: DayEnum): ScheduleTimeRange | undefined {
    return this.editedWeek.getTimeRangeForDay(day);
  }

  private onScheduleTypeChange(type: ScheduleTypeEnum) {
    this.toggleChildControl(
      this.formGroup,
      'scheduleSimpleTypeFormGroup',
      this.simpleTypeGroup,
      type === ScheduleTypeEnum.SIMPLE,
    );
    this.toggleChildControl(
      this.formGroup,
      'scheduleVariableDaysFormGroup',
      this.variableDaysGroup,
      type === ScheduleTypeEnum.WEEK,
    );
  }

  private writeVariableDays(week: WeekSchedule) {
    this.forEachDay(week, (form, range) => form.getDataToSave(range));
  }

  private forEachDay(week: WeekSchedule, visit: (form: ScheduleVariableDayForm, range: ScheduleTimeRange) => void) {
    for (const [day, form] of this.scheduleVariableDayForms) {
      const range = week.getTimeRangeForDay(day);
      if (range) visit(form, range);
    }
  }
}
