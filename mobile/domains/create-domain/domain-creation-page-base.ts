import { Directive, inject } from '@angular/core';
import { CreateDomainWizardForm } from '@common/domains/create-domain-wizard-form';
import { Domain } from '@common/domains/domain';
import { ThemingService } from '@mobile/shell/theming.service';
import { forkJoin, map } from 'rxjs';

import { DomainWizardPageBase } from '../domain-wizard-page-base';
import { CreateDomainFormEditionService } from './create-domain-editor';

const TEXTS = 'domains.create';

@Directive()
export abstract class DomainCreationPageBase extends DomainWizardPageBase<CreateDomainWizardForm> {
  protected readonly edition = inject(CreateDomainFormEditionService);

  protected readonly endAddress = '/domain-list/overview';
  readonly headerOptions = { headerTitleKey: `${TEXTS}.title`, backButtonDefaultHref: '/site-list' };
  readonly cancelLabel = `${TEXTS}.button-cancel`;
  protected readonly cancelTexts = {
    question: `${TEXTS}.confirmation-cancel`,
    confirmKey: this.cancelLabel,
    cancelKey: `${TEXTS}.confirmation-cancel.button-cancel`,
    confirmId: 'button-confirm',
    cancelId: 'button-cancel',
  };

  constructor() {
    super();
    inject(ThemingService).enableLightTheme();
  }

  protected createForm() {
    return forkJoin([this.domainDatasource.getOnceRecent(), this.siteDatasource.getOnce()]).pipe(
      map(
        ([domains, sites]) =>
          new CreateDomainWizardForm(this.dependenciesService, domains.getDefaultDomain(), domains, sites),
      ),
    );
  }

  protected save(domain: Domain) {
    return this.edition.handleCreate(this.domainDatasource.typedCreate(domain));
  }
}
