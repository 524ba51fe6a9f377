import { Component, inject } from '@angular/core';
import { AllowedClientsAllowListBaseService } from '@mobile/blocks/allow-list/allowed-clients-allow-list-base.service';
import { AllowedClientsAllowListComponent } from '@mobile/blocks/allow-list/allowed-clients-allow-list.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

import { NetworkAllowedClientsAllowListService } from './network-allow-list.services';

/** The clients on the allow list of a wireless network. */
@Component({
  selector: 'app-network-allow-list',
  imports: [AllowedClientsAllowListComponent, HeaderComponent],
  providers: [
    WIRELESS_NETWORK_EDITOR,
    { provide: AllowedClientsAllowListBaseService, useClass: NetworkAllowedClientsAllowListService },
  ],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <app-allowed-clients-allow-list />
  `,
})
export class NetworkAllowListPage {
  protected readonly headerOptions = inject(WirelessNetworkService).getSubPageHeader(
    'network-allow-list.title',
    'wireless-network-access-control',
  );
}
