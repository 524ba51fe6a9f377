import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { deepClone } from '@common/core/records';
import type { Observable } from 'rxjs';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';

import { ScheduleOperatingHoursEnum } from './schedule-operating-hours-enum';
import type { ScheduleTimeRange } from './schedule-time-range';
import type { ScheduleTypeEnum } from './schedule-type-enum';
import { SimpleSchedule } from './simple-schedule';
import type { ScheduleMetaData } from './site-schedule';

type StartEndTimeGroup = FormGroup<{ startTime: FormControl<string>; endTime: FormControl<string> }>;

/** Contains the times only if the schedule is limited to certain hours. */
export type ScheduleTimeRangeFormGroup = FormGroup<{
  operatingHours: FormControl<ScheduleOperatingHoursEnum>;
  startEndTimeFormGroup?: StartEndTimeGroup;
}>;

/** The form for the hours of one day, or of all days of a simple schedule. Times are texts in 24-hour format. */
export class ScheduleTimeRangeForm extends FormModelBase<ScheduleTimeRangeFormGroup, ScheduleTimeRange> {
  readonly operatingHoursItems;
  /** The initial times when the user limits the schedule to certain hours. */
  readonly defaultStartTime?: Date;
  readonly defaultEndTime?: Date;

  private startEndTimeGroup!: StartEndTimeGroup;

  constructor(
    dependenciesService: DependenciesService,
    public activeTimeRange: ScheduleTimeRange,
    scheduleType: ScheduleTypeEnum,
    metaData?: ScheduleMetaData,
  ) {
    super('scheduleTimeRangeForm', dependenciesService);
    this.operatingHoursItems = this.formUtils.toFormItemsDef(
      ScheduleOperatingHoursEnum.getSupportedScheduleOperatingHoursEnums(scheduleType),
    );
    const defaults = metaData && new SimpleSchedule(metaData.defaultSchedule?.schedule).activeTimeRange;
    this.defaultStartTime = defaults?.startTime;
    this.defaultEndTime = defaults?.endTime;
  }

  createFormGroup() {
    const { operatingHours, startEndTimeFormGroup } = this.getDefaultFormData();
    const newTime = (time: string) =>
      new FormControl(time, {
        nonNullable: true,
        validators: [Validators.required, CustomValidators.time24hFormatValidator],
      });
    this.startEndTimeGroup = new FormGroup({
      startTime: newTime(startEndTimeFormGroup.startTime),
      endTime: newTime(startEndTimeFormGroup.endTime),
    });
    this.formGroup = new FormGroup({
      operatingHours: new FormControl(operatingHours, { nonNullable: true }),
      startEndTimeFormGroup: this.startEndTimeGroup,
    }) as ScheduleTimeRangeFormGroup;
    return this.formGroup;
  }

  getDefaultFormData() {
    const { operatingHoursEnum, startTime, endTime } = this.activeTimeRange;
    const toText = DateTimeFormatter.getTimeDateIn24HourFormat.bind(DateTimeFormatter);
    const times = startTime
      ? { startTime: toText(startTime), endTime: toText(endTime) }
      : { startTime: toText(this.defaultStartTime), endTime: toText(this.defaultEndTime) };
    return { operatingHours: operatingHoursEnum, startEndTimeFormGroup: times };
  }

  getDataToSave(range = deepClone(this.activeTimeRange)) {
    const { operatingHours, startEndTimeFormGroup } = this.formGroup.controls;
    range.operatingHoursEnum = operatingHours.value;
    if (startEndTimeFormGroup) {
      range.startTime = parse(startEndTimeFormGroup.controls.startTime);
      range.endTime = parse(startEndTimeFormGroup.controls.endTime);
    }
    return range;
  }

  override refreshData(range: ScheduleTimeRange) {
    this.activeTimeRange = range;
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    this.addOnControlChanges(list, this.formGroup.controls.operatingHours, () => this.scheduleAllDayChanged());
  }

  override onAfterFormGroupReset() {
    this.scheduleAllDayChanged();
  }

  isOverlapNextDay() {
    const group = this.formGroup.controls.startEndTimeFormGroup;
    if (!group?.valid) return false;
    return parse(group.controls.endTime)! <= parse(group.controls.startTime)!;
  }

  private scheduleAllDayChanged() {
    const isLimited = this.formGroup.controls.operatingHours.value === ScheduleOperatingHoursEnum.ACTIVE_BETWEEN_HOURS;
    this.toggleChildControl(this.formGroup, 'startEndTimeFormGroup', this.startEndTimeGroup, isLimited);
  }
}

function parse({ value }: FormControl<string>) {
  return DateTimeFormatter.parseDateTimeString(value);
}
