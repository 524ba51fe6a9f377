import { Component, inject } from '@angular/core';
import { ExtendAllowListSearchService } from '@common/networks/extend-allow-list-search.service';
import { ExtendAllowListSearchComponent } from '@mobile/blocks/allow-list/extend-allow-list-search.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { injectMainPage } from '@mobile/site/main-page';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

import { NetworkExtendAllowListSearchService } from './network-allow-list.services';

/** Searches for clients that aren't on the allow list yet. */
@Component({
  selector: 'app-network-extend-search-allow-list',
  imports: [ExtendAllowListSearchComponent, HeaderComponent],
  providers: [
    WIRELESS_NETWORK_EDITOR,
    { provide: ExtendAllowListSearchService, useClass: NetworkExtendAllowListSearchService },
  ],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    @if (hasAllowList) {
      <app-extend-allow-list-search />
    }
  `,
})
export class NetworkExtendSearchAllowListPage {
  private readonly service = inject(WirelessNetworkService);
  protected readonly hasAllowList = !!this.service.originalNetwork.allowList;
  protected readonly headerOptions = {
    ...this.service.getSubPageHeader(
      'network-allow-list.add-clients.title',
      'wireless-network-access-control',
      'network-allowed-client-list',
    ),
    // opening the alerts would interrupt the search
    hasAlertsButton: false,
  };

  constructor() {
    injectMainPage(() => this.hasAllowList);
  }
}
