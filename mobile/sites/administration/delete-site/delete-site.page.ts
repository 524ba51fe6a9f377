import { Component, inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { FormattedText } from '@common/core/formatted-text';
import { DomainContainer } from '@common/domains/domain-container';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { Site } from '@common/sites/site';
import { SiteDatasource } from '@common/sites/site.datasource';
import { sitePath } from '@mobile/app/paths';
import {
  MultiSiteDeleteComponent,
  MultiSiteDeleteOptions,
} from '@mobile/blocks/multi-site/multi-site-delete.component';
import { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { NavigationService } from '@mobile/site/navigation.service';
import { Observable, of } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

const TEXTS = 'administration-delete-site';

@Component({
  selector: 'app-administration-delete-site',
  imports: [PAGE_PARTS, MultiSiteDeleteComponent],
  template: `
    <header id="delete-site-page-header"><app-header [headerOptions]="headerOptions" /></header>
    @if (deleteOptions) {
      <app-multi-site-delete [deleteOptions]="deleteOptions" />
    } @else {
      <ion-content><app-pending-state /></ion-content>
    }
  `,
})
export class AdministrationDeleteSitePage {
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);
  private readonly navigationService = inject(NavigationService);
  private readonly site = this.selectedSiteService.getSelected();

  protected readonly headerOptions = {
    headerTitleKey: `${TEXTS}.title-regular`,
    backButtonDefaultHref: sitePath(this.site?.id, 'administration'),
  };
  /** Undefined until it is known whether deleting the site also affects its domain. */
  protected deleteOptions?: MultiSiteDeleteOptions;

  constructor() {
    const domains: Observable<DomainContainer | undefined> = this.site?.domainId
      ? inject(DomainDatasource).getOnceRecent()
      : of(undefined);
    domains.subscribe({ next: list => this.show(list && this.getMainSiteBanner(list)), error: () => this.show() });
  }

  private show(...additionalBanners: (WarningRowOptions | undefined)[]) {
    this.deleteOptions = {
      deleteObservable: this.siteDatasource.delete(this.site),
      pageName: 'delete-site',
      selectedEntityService: this.selectedSiteService,
      navigationAction: () => this.navigationService.navigateToMultiSiteList(),
      parentAddress: this.headerOptions.backButtonDefaultHref,
      texts: {
        description: { textTemplate: `${TEXTS}.text`, rowSeparator: 'paragraph' },
        popupTitle: `${TEXTS}.popup-confirm.title`,
        popupText: `${TEXTS}.popup-confirm.text`,
        deleteLabel: `${TEXTS}.button-delete-site`,
        additionalBanners: additionalBanners.filter(banner => !!banner),
      },
    };
  }

  private getMainSiteBanner(domains: DomainContainer): WarningRowOptions | undefined {
    const domain = domains.getEntity(this.site?.domainId ?? '');
    if (!domain || domain.mainSiteId !== this.site?.id) return undefined;
    const text: FormattedText = {
      textTemplate: `${TEXTS}.popup-confirm.main-site-domain-label-informational`,
      replace: {
        site: { text: String(this.site), isEntityName: true },
        domain: { text: domain.getName(), isEntityName: true },
      },
    };
    return { testId: 'entity-deletion-main-site-domain-banner', type: 'alert', asError: true, text };
  }
}
