import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import type { Site } from '@common/sites/site';
import type { SiteList } from '@common/sites/site-list';
import type { Observable } from 'rxjs';

import type { Domain } from './domain';
import { DomainAddSiteConnectionsForm } from './domain-add-site-connections-form';
import type { DomainContainer } from './domain-container';
import { DomainIdentificationForm } from './domain-identification-form';

type StepsGroup = FormGroup<{
  identificationStepFormGroup: FormGroup<{
    mainSite: FormControl<string>;
    identificationFormGroup: DomainIdentificationForm['formGroup'];
  }>;
  addSitesFormGroup: DomainAddSiteConnectionsForm['formGroup'];
}>;

/** The form of the wizard that creates a domain with its first two sites. */
export class CreateDomainWizardForm extends FormModelBase<StepsGroup, Domain> {
  readonly domainIdentification: DomainIdentificationForm;
  readonly domainAddSiteConnections: DomainAddSiteConnectionsForm;
  readonly mainSites: Site[];

  constructor(
    dependenciesService: DependenciesService,
    private readonly domain: Domain,
    domains: DomainContainer,
    private readonly siteList: SiteList,
  ) {
    super('createDomainWizard', dependenciesService);
    this.domainIdentification = new DomainIdentificationForm(dependenciesService, domain, domains);
    this.domainAddSiteConnections = new DomainAddSiteConnectionsForm(dependenciesService, domain, siteList);
    this.mainSites = siteList.getSitesAvailableForDomain();
  }

  override get entityName() {
    return this.domainIdentification.formGroup?.controls.domainName.value ?? '';
  }

  get identificationStepFormGroup() {
    return this.formGroup.controls.identificationStepFormGroup;
  }

  createFormGroup(): StepsGroup {
    const { domainIdentification, domainAddSiteConnections } = this;
    domainIdentification.formGroup = domainIdentification.createFormGroup();
    domainAddSiteConnections.formGroup = domainAddSiteConnections.createFormGroup();
    return new FormGroup({
      identificationStepFormGroup: new FormGroup({
        mainSite: new FormControl('', { nonNullable: true, validators: Validators.required }),
        identificationFormGroup: domainIdentification.formGroup,
      }),
      addSitesFormGroup: domainAddSiteConnections.formGroup,
    });
  }

  getDefaultFormData() {
    return {};
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    this.addOnControlChanges(list, this.identificationStepFormGroup.controls.mainSite, mainSite =>
      this.domainAddSiteConnections.updateAvailableSitesWithNewMainSite(mainSite),
    );
  }

  getSelectedMainSiteName() {
    return this.siteList.getSiteName(this.identificationStepFormGroup.controls.mainSite.value);
  }

  resetConnectedSites() {
    this.domainAddSiteConnections.connectedSiteFormGroup.reset();
  }

  getDataToSave(domain = copyToEdit(this.domain)) {
    domain.mainSiteId = this.identificationStepFormGroup.controls.mainSite.value;
    return this.domainAddSiteConnections.getDataToSave(this.domainIdentification.getDataToSave(domain));
  }

  override getErrorStrKey(control: AbstractControl, _name?: string) {
    return this.domainIdentification.getErrorStrKey(control);
  }
}
