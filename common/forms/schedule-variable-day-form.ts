import { FormGroup } from '@angular/forms';
import type { ScheduleTimeRange } from '@common/schedules/schedule-time-range';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';
import type { ScheduleMetaData } from '@common/schedules/site-schedule';
import type { Observable } from 'rxjs';

import type { DependenciesService } from './dependencies.service';
import { FormModelBase } from './form-model-base';
import { ScheduleTimeRangeForm, ScheduleTimeRangeFormGroup } from './schedule-time-range-form';

export type ScheduleVariableDayFormGroup = FormGroup<{ scheduleTimeRangeFormGroup: ScheduleTimeRangeFormGroup }>;

/** One day of a schedule whose days have their own hours. */
export class ScheduleVariableDayForm extends FormModelBase<ScheduleVariableDayFormGroup, ScheduleTimeRange> {
  scheduleTimeRangeForm!: ScheduleTimeRangeForm;

  constructor(
    dependenciesService: DependenciesService,
    readonly scheduleActiveTimeRangeData: ScheduleTimeRange,
    readonly metaData?: ScheduleMetaData,
  ) {
    super('scheduleVariableDayForm', dependenciesService);
  }

  override initContent() {
    this.scheduleTimeRangeForm = new ScheduleTimeRangeForm(this.dependenciesService, this.scheduleActiveTimeRangeData, ScheduleTypeEnum.WEEK, this.metaData);
  }

  createFormGroup() {
    this.formGroup = new FormGroup({ scheduleTimeRangeFormGroup: this.scheduleTimeRangeForm.createFormGroup() });
    return this.formGroup;
  }

  getDefaultFormData() {
    return { scheduleTimeRangeFormGroup: this.scheduleTimeRangeForm.getDefaultFormData() };
  }

  getDataToSave(range?: ScheduleTimeRange) {
    return this.scheduleTimeRangeForm.getDataToSave(range);
  }

  override refreshData(range: ScheduleTimeRange) {
    this.scheduleTimeRangeForm.refreshData(range);
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    this.scheduleTimeRangeForm.addCustomFormSubscriptions(list);
  }

  override onAfterFormGroupReset() {
    this.scheduleTimeRangeForm.onAfterFormGroupReset();
  }
}
