import { Component, inject, Injectable } from '@angular/core';
import type { AllowList } from '@common/networks/allow-list';
import { ExtendAllowListSearchService } from '@common/networks/extend-allow-list-search.service';
import { ExtendWiredPortAllowListSearchService } from '@common/ports/extend-wired-port-allow-list-search.service';
import { ExtendAllowListSearchComponent } from '@mobile/blocks/allow-list/extend-allow-list-search.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { injectMainPage } from '@mobile/site/main-page';
import { PORT_EDITOR } from '@mobile/site/port-editors';
import { PortManagementService } from '@mobile/site/port-management.service';

import { PORT_ALLOW_LIST, PortAllowListService } from './port-allow-list.service';

@Injectable()
export class PortExtendAllowListSearchService extends ExtendWiredPortAllowListSearchService {
  private readonly portAllowListService = inject(PortAllowListService);
  readonly port = inject(PortManagementService).getPort()!;

  get allowList(): AllowList {
    return this.portAllowListService.allowList!;
  }

  set allowList(allowList: AllowList) {
    this.portAllowListService.allowList = allowList;
  }
}

@Component({
  selector: 'app-port-extend-allow-list-search',
  imports: [ExtendAllowListSearchComponent, HeaderComponent],
  providers: [
    PORT_EDITOR,
    PORT_ALLOW_LIST,
    { provide: ExtendAllowListSearchService, useClass: PortExtendAllowListSearchService },
  ],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'wired-port-allow-list.add-clients.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
      />
    </header>
    @if (hasAllowList) {
      <app-extend-allow-list-search />
    }
  `,
})
export class PortExtendAllowListSearchPage {
  protected readonly mainPage = injectMainPage(() => this.hasAllowList);
  protected readonly hasAllowList = !!inject(PortAllowListService).allowList;
}
