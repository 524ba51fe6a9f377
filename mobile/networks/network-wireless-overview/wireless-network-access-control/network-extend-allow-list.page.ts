import { Component, inject } from '@angular/core';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

import { PAGE_PARTS } from '../../../blocks/page-parts';

/** Explains the search for new clients of a wireless network. During the search, the network is open to all clients. */
@Component({
  selector: 'app-network-extend-allow-list',
  imports: [PAGE_PARTS],
  providers: [WIRELESS_NETWORK_EDITOR],
  styleUrl: '../../network-editor.scss',
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content>
      <app-page-header iconClass="qv-client" title="network-allow-list.add-clients.header-add" />
      @for (paragraph of 'network-allow-list.add-clients.text' | translate; track $index) {
        <p>{{ paragraph }}</p>
      }
    </ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        title="network-allow-list.add-clients.button-search"
        data-testid="network-allow-list-button-search"
        (buttonClick)="goTo('..', 'network-extend-allow-list-search')"
      />
    </footer>
  `,
})
export class NetworkExtendAllowListPage {
  protected readonly goTo = injectGoTo();
  protected readonly headerOptions = {
    ...inject(WirelessNetworkService).getSubPageHeader(
      'network-allow-list.add-clients.title',
      'wireless-network-access-control',
      'network-allowed-client-list',
    ),
    hasAlertsButton: false,
  };
}
