import { Injectable } from '@angular/core';
import { DomainAddSiteConnectionsForm } from '@common/domains/domain-add-site-connections-form';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { sharedByPages } from '@mobile/site/shared-by-pages';

@Injectable()
export class AddSiteFormEditionService extends PageFormEditionService<DomainAddSiteConnectionsForm> {}

/** Services that both steps for connecting a site share. Add them to the `providers` of each step. */
export const ADD_SITE_EDITOR = sharedByPages(DependenciesService, EditionStateService, AddSiteFormEditionService);
