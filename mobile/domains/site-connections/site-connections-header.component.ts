import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { NavigationTab, NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';

export enum SiteConnectionsTabEnum {
  OVERVIEW = 'overview',
  MAIN_SITE = 'main-site',
}

const OVERVIEW = 'global-common.overview';
const MAIN_SITE = 'domains.main-site.label-main-site';

/** The header of the pages about the sites of a domain. */
@Component({
  selector: 'app-site-connections-header',
  imports: [HeaderComponent, NavigationTabsComponent],
  host: { style: 'display: contents' },
  template: `
    <header>
      <app-header [headerOptions]="headerOptions" />
      <app-navigation-tabs [selectTabs]="tabs()" [selectedTabId]="selectedTabId()" />
    </header>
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
  // use a stream, because the page may open before the texts have loaded
  protected readonly tabs = toSignal(
    this.translateService.stream([OVERVIEW, MAIN_SITE]).pipe(
      map((texts: Record<string, string>): NavigationTab[] => [
        { id: SiteConnectionsTabEnum.OVERVIEW, text: texts[OVERVIEW], route: `${this.baseRoute}site-connections` },
        { id: SiteConnectionsTabEnum.MAIN_SITE, text: texts[MAIN_SITE], route: `${this.baseRoute}main-site` },
      ]),
    ),
    { initialValue: [] },
  );
}
