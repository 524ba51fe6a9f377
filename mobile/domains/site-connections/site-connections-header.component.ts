import { Component, inject, input } from '@angular/core';
import { IonHeader } from '@ionic/angular/ion-header';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { NavigationTab, NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';

export enum SiteConnectionsTabEnum {
  OVERVIEW = 'overview',
  MAIN_SITE = 'main-site',
}

/** The header of the pages about the sites of a domain. */
@Component({
  selector: 'app-site-connections-header',
  imports: [HeaderComponent, IonHeader, NavigationTabsComponent],
  host: { style: 'display: contents' },
  template: `
    <ion-header>
      <app-header [headerOptions]="headerOptions" />
      <app-navigation-tabs [selectTabs]="tabs" [selectedTabId]="selectedTabId()" />
    </ion-header>
  `,
})
export class SiteConnectionsHeaderComponent {
  private readonly translateService = inject(TranslateService);
  private readonly baseRoute = `/${inject(NavigationService).getBaseRoute()}`;

  readonly selectedTabId = input.required<SiteConnectionsTabEnum>();

  protected readonly headerOptions = {
    headerTitleKey: 'yorb.customers.customer.domains.domain.site-connections.title',
    hasAlertsButton: true,
    backButtonDefaultHref: `${this.baseRoute}home`,
  };
  protected readonly tabs: NavigationTab[] = [
    { id: SiteConnectionsTabEnum.OVERVIEW, text: this.translateService.instant('global-common.overview'), route: `${this.baseRoute}site-connections` },
    { id: SiteConnectionsTabEnum.MAIN_SITE, text: this.translateService.instant('domains.main-site.label-main-site'), route: `${this.baseRoute}main-site` },
  ];
}
