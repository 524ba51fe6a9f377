import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { CustomValidators } from '@common/core/custom-validators';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';

import type { Domain } from './domain';
import type { DomainContainer } from './domain-container';

/** The form for the name of a domain. */
export class DomainIdentificationForm extends FormModelBase<FormGroup<{ domainName: FormControl<string> }>, Domain> {
  readonly maxLengthOfDomainName: number;
  readonly = false;

  constructor(
    dependenciesService: DependenciesService,
    private domain: Domain,
    { domainMetaData }: DomainContainer,
  ) {
    super('domainIdentification', dependenciesService);
    this.maxLengthOfDomainName = domainMetaData.maxLengthOfDomainName;
  }

  override get entityName() {
    return this.domain.name;
  }

  createFormGroup() {
    const validators = [Validators.required, CustomValidators.maxSize(this.maxLengthOfDomainName)];
    return new FormGroup({ domainName: new FormControl('', { nonNullable: true, validators }) });
  }

  getDefaultFormData() {
    return { domainName: this.domain.id ? this.domain.name : '' };
  }

  /** Writes to a copy of the domain, so that the original stays unchanged if saving fails. */
  getDataToSave(domain = copyToEdit(this.domain)) {
    domain.name = this.formGroup.controls.domainName.value;
    return domain;
  }

  override refreshData(domain: Domain) {
    this.domain = domain;
  }

  override getErrorStrKey({ errors }: AbstractControl) {
    return CustomValidators.getErrorStr(errors);
  }
}
