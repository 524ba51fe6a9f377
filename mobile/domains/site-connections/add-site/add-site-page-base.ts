import { Directive, inject } from '@angular/core';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { Domain } from '@common/domains/domain';
import { DomainAddSiteConnectionsForm } from '@common/domains/domain-add-site-connections-form';
import { DomainDetailsDatasource } from '@common/domains/domain-details.datasource';
import { NavigationService } from '@mobile/site/navigation.service';
import { map, tap } from 'rxjs';

import { DomainWizardPageBase } from '../../domain-wizard-page-base';
import { AddSiteFormEditionService } from './add-site-editor';

const TEXTS = 'yorb.customers.customer.domains.domain.site-connections.add-site-connection';

/** Base class of the wizard steps that connect another site to the selected domain. */
@Directive()
export abstract class AddSitePageBase extends DomainWizardPageBase<DomainAddSiteConnectionsForm> {
  protected readonly edition = inject(AddSiteFormEditionService);
  protected readonly selectedDomainService = inject<SelectedDomainService<Domain>>(SelectedDomainService);
  private readonly domainDetailsDatasource = inject(DomainDetailsDatasource);

  protected readonly endAddress = `/${inject(NavigationService).getBaseRoute()}site-connections/overview`;
  readonly headerOptions = { headerTitleKey: `${TEXTS}.title`, backButtonDefaultHref: this.endAddress };
  readonly cancelLabel = 'global-common.cancel';
  protected readonly cancelTexts = {
    question: `${TEXTS}.confirmation-cancel`,
    confirmKey: 'global-common.button-confirm',
  };

  protected createForm() {
    const domain = this.selectedDomainService.getSelected() ?? new Domain();
    return this.siteDatasource
      .getOnce()
      .pipe(map(sites => new DomainAddSiteConnectionsForm(this.dependenciesService, domain, sites)));
  }

  protected save(domain: Domain) {
    return this.edition
      .handleUpdate(this.domainDatasource.typedUpdate(domain))
      .pipe(tap(() => this.domainDetailsDatasource.forceRefresh()));
  }
}
