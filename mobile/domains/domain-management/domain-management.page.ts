import { Component, inject, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { Domain } from '@common/domains/domain';
import { DomainContainer } from '@common/domains/domain-container';
import { DomainIdentificationForm } from '@common/domains/domain-identification-form';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { ApiYorbPermission } from '@common/wire/access';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { SubmitService } from '@mobile/shell/submit.service';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DomainNameComponent } from '../domain-name.component';

const TEXTS = 'domains.domain-management';

/** Renames a domain, and links to the page that deletes it. */
@Component({
  selector: 'app-domain-management',
  imports: [PAGE_PARTS, DomainNameComponent],
  providers: [DependenciesService, EditionStateService, PageFormEditionService],
  template: `
    <header id="domain-management-page-header">
      <app-header
        [headerOptions]="headerOptions"
        [editionStatus]="edition.editionStatus()"
        (applyChanges)="edition.onFormSubmit()"
      />
    </header>
    <ion-content id="domain-management-page-content">
      @if (edition.isInitialized) {
        <app-domain-name [editForm]="edition.formEditable" />
      }
    </ion-content>
  `,
})
export class DomainManagementPage implements OnDestroy {
  protected readonly edition = inject<PageFormEditionService<DomainIdentificationForm>>(PageFormEditionService);
  private readonly domainDatasource = inject(DomainDatasource);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly translateService = inject(TranslateService);
  private readonly navigationService = inject(NavigationService);
  private readonly submitService = inject(SubmitService);

  protected readonly parentAddress = `/${this.navigationService.getBaseRoute()}home`;
  protected headerOptions: HeaderOptions = {};

  constructor() {
    inject<SelectedDomainService<Domain, DomainContainer>>(SelectedDomainService)
      .getSelectedAndContainerNonNullObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(({ selected, container }) => this.show(selected, container));
  }

  ngOnDestroy() {
    this.edition.reset();
  }

  private show(domain: Domain, domains: DomainContainer) {
    const deletion = {
      id: 'delete-domain',
      label: this.translateService.instant(`${TEXTS}.more-actions.delete-domain`),
      onClick: () => void this.navigationService.fromDomainNavigateTo('domain-delete'),
    };
    this.headerOptions = {
      headerTitleKey: `${TEXTS}.title`,
      hasAlertsButton: true,
      backButtonDefaultHref: this.parentAddress,
      moreMenuOptions: {
        canShowOptions: domain.hasPermission(ApiYorbPermission.CustomersDomainsDeleteAll),
        menuItems: [deletion],
      },
    };
    if (this.edition.isInitialized) return this.edition.resetFormGroupOnDataRefresh(domain);
    const form = new DomainIdentificationForm(this.dependenciesService, domain, domains);
    form.readonly = !domain.hasPermission(ApiYorbPermission.CustomersDomainsUpdateAll);
    this.edition.init(form).saveChanges = changed => this.save(changed);
  }

  private save(changed: Domain) {
    const request = this.edition.handleUpdate(this.domainDatasource.typedUpdate(changed));
    void this.submitService.submitAndGoBack({
      request,
      name: this.edition.getEntityName(),
      reload: () => this.domainDatasource.forceRefreshObservable(),
      backTo: this.parentAddress,
    });
  }
}
