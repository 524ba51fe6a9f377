import { FormControl, FormGroup } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';

import { SecurityThreatConfiguration } from './security-threat-configuration';
import { SecurityThreatManagementModeEnum } from './security-threat-management-mode-enum';

type ThreatConfigurationGroup = FormGroup<{
  securityThreatManagementMode: FormControl<SecurityThreatManagementModeEnum>;
}>;

/** The form that switches the detection and blocking of threats on and off. */
export class SecurityThreatConfigurationForm extends FormModelBase<
  ThreatConfigurationGroup,
  SecurityThreatConfiguration
> {
  readonly radioItems = [SecurityThreatManagementModeEnum.PREVENTION, SecurityThreatManagementModeEnum.DISABLED].map(
    mode => ({ id: mode.getApiId()!, value: mode, label: mode.getStr() }),
  );

  constructor(
    dependenciesService: DependenciesService,
    private configuration: SecurityThreatConfiguration,
  ) {
    super('SecurityThreatConfigurationForm', dependenciesService);
    this.entityName = dependenciesService.translateService.instant('security.threat-management.title');
  }

  createFormGroup(): ThreatConfigurationGroup {
    return new FormGroup({
      securityThreatManagementMode: new FormControl(this.configuration.securityThreatManagementMode, {
        nonNullable: true,
      }),
    });
  }

  getDefaultFormData() {
    return { securityThreatManagementMode: this.configuration.securityThreatManagementMode };
  }

  getDataToSave(configuration = copyToEdit(this.configuration)) {
    configuration.securityThreatManagementMode = this.formGroup.controls.securityThreatManagementMode.value;
    return configuration;
  }

  override refreshData(configuration: SecurityThreatConfiguration) {
    this.configuration = configuration;
  }
}
