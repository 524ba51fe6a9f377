import { FormGroup } from '@angular/forms';
import type { Observable } from 'rxjs';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';

import type { ScheduleTimeRange } from './schedule-time-range';
import { ScheduleTimeRangeForm, ScheduleTimeRangeFormGroup } from './schedule-time-range-form';
import { ScheduleTypeEnum } from './schedule-type-enum';
import type { ScheduleMetaData } from './site-schedule';

export type ScheduleVariableDayFormGroup = FormGroup<{ scheduleTimeRangeFormGroup: ScheduleTimeRangeFormGroup }>;

/** The form for one day of a weekly schedule. */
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
    this.scheduleTimeRangeForm = new ScheduleTimeRangeForm(
      this.dependenciesService,
      this.scheduleActiveTimeRangeData,
      ScheduleTypeEnum.WEEK,
      this.metaData,
    );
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
