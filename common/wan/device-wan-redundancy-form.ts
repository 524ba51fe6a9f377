/*
 * Edits one setting, the WAN redundancy mode, as a form with a single choice. The stored
 * configuration supplies the initial value and the defaults, and saving writes the chosen mode to
 * a copy of it. A refresh swaps the stored configuration, which later calls then read.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';

import type { WanRedundancyConfiguration } from './wan-redundancy-configuration.datasource';
import { WanRedundancyModeEnum } from './wan-redundancy-mode-enum';

export class DeviceWanRedundancyForm extends FormModelBase<
  FormGroup<{ wanRedundancyMode: FormControl<WanRedundancyModeEnum> }>,
  WanRedundancyConfiguration
> {
  /**
   * Field initializers run after super() returns, so the base class has already been set up when
   * formUtils is used here.
   */
  readonly radioItems = this.formUtils.toFormItemsDef(WanRedundancyModeEnum.members);

  constructor(
    dependenciesService: DependenciesService,
    private configuration: WanRedundancyConfiguration,
  ) {
    super('deviceWanRedundancyForm', dependenciesService);
  }

  override get entityName() {
    return String(this.configuration.wanRedundancyMode.getId());
  }

  createFormGroup() {
    return new FormGroup({
      wanRedundancyMode: new FormControl(this.configuration.wanRedundancyMode, { nonNullable: true }),
    });
  }

  getDefaultFormData() {
    return { wanRedundancyMode: this.configuration.wanRedundancyMode };
  }

  /** Writes the form's value to a copy, so that the page displays the stored setting until the response arrives. */
  getDataToSave(target = copyToEdit(this.configuration)) {
    target.wanRedundancyMode = this.formGroup.controls.wanRedundancyMode.value;
    return target;
  }

  /**
   * Doesn't touch the control. The next getDefaultFormData or getDataToSave call starts from the
   * new configuration.
   */
  override refreshData(configuration: WanRedundancyConfiguration) {
    this.configuration = configuration;
  }
}
