import { Injectable } from '@angular/core';
import { CreateDomainWizardForm } from '@common/domains/create-domain-wizard-form';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { sharedByPages } from '@mobile/site/shared-by-pages';

@Injectable()
export class CreateDomainFormEditionService extends PageFormEditionService<CreateDomainWizardForm> {}

/** Services that the steps for creating a domain share. Add them to the `providers` of every step. */
export const CREATE_DOMAIN_EDITOR = sharedByPages(
  DependenciesService,
  EditionStateService,
  CreateDomainFormEditionService,
);
