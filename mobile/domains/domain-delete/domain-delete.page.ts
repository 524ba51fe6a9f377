import { Component, inject } from '@angular/core';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { Domain } from '@common/domains/domain';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { ApiYorbPermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { HeaderComponent } from '@mobile/blocks/header.component';
import {
  MultiSiteDeleteComponent,
  MultiSiteDeleteOptions,
} from '@mobile/blocks/multi-site/multi-site-delete.component';
import { NavigationService } from '@mobile/site/navigation.service';

const TEXTS = 'domains.delete-domain';

@Component({
  selector: 'app-domain-delete',
  imports: [HeaderComponent, MultiSiteDeleteComponent],
  template: `
    <header id="delete-domain-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <app-multi-site-delete [deleteOptions]="deleteOptions" />
  `,
})
export class DomainDeletePage {
  private readonly selectedDomainService = inject<SelectedDomainService<Domain>>(SelectedDomainService);
  private readonly navigationService = inject(NavigationService);
  private readonly domain = this.selectedDomainService.getSelected();
  private readonly parentAddress = `/${this.navigationService.getBaseRoute()}administration`;

  protected readonly headerOptions = { headerTitleKey: `${TEXTS}.title`, backButtonDefaultHref: this.parentAddress };
  protected readonly deleteOptions: MultiSiteDeleteOptions = {
    deleteObservable: inject(DomainDatasource).delete(this.domain),
    pageName: 'delete-domain',
    selectedEntityService: this.selectedDomainService,
    navigationAction: () => this.navigationService.navigateToMultiSiteList(true),
    parentAddress: this.parentAddress,
    texts: {
      description: {
        textTemplate: `${TEXTS}.description`,
        replace: { entityName: { text: String(this.domain ?? ''), isEntityName: true } },
      },
      popupTitle: `${TEXTS}.popup-confirm.title`,
      popupText: `${TEXTS}.popup-confirm.text`,
      deleteLabel: `${TEXTS}.button-delete-domain`,
      spinnerText: `${TEXTS}.message-deleting-domain`,
    },
  };

  constructor() {
    if (!this.domain?.hasPermission(ApiYorbPermission.CustomersDomainsDeleteAll))
      void inject(NavController).navigateBack(this.parentAddress);
  }
}
