import { Component } from '@angular/core';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { isTruthy } from '@common/core/lists';
import { ApiSitePermission } from '@common/wire/access';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { ClientActionEnum, ClientListTypeEnum } from '@mobile/site/client-list.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ClientListPageBase } from '../client-list-page-base';
import { ClientRowAction, ClientRowsComponent } from '../client-rows.component';

const REMOVE: ClientRowAction = {
  action: ClientActionEnum.REMOVE_FROM_WATCHLIST,
  icon: 'qv-client',
  label: 'client-overview.more-actions.watchlist-remove',
};
const POWER_CYCLE: ClientRowAction = {
  action: ClientActionEnum.POWER_CYCLE,
  icon: 'qv-power-cycle',
  label: 'client-overview.more-actions.power-cycle',
};

/** The clients on the user's watchlist, including those that are offline. */
@Component({
  selector: 'app-client-watchlist',
  imports: [PAGE_PARTS, ClientRowsComponent, EmptyStateComponent, NavigationTabsComponent],
  template: `
    <header id="client-watchlist-page-header">
      <app-header [headerOptions]="headerOptions" />
      <app-navigation-tabs [selectTabs]="clientListService.topNavigationTabs" [selectedTabId]="selectedTabId" />
    </header>
    <ion-content [scrollY]="false">
      @if (!clientListService.clientListReady) {
        <app-pending-state [loadState]="loadState" />
      } @else if (!clientListService.clientsWatchlisted.length) {
        <app-empty-state iconClass="qv-client-watchlist" title="clients-list.text-whitelist-empty-list" />
      }
      <app-client-rows [clients]="clientListService.clientsWatchlisted" [actionsOf]="actionsOf" />
    </ion-content>
  `,
})
export class ClientWatchlistPage extends ClientListPageBase {
  protected readonly selectedTabId = String(ClientListTypeEnum.WATCHLISTED);

  protected readonly actionsOf = (client: ClientListEntry): ClientRowAction[] =>
    [
      this.isPermitted(ApiSitePermission.ClientExecuteRemoveFromWatchlist) && REMOVE,
      client.isPowerCyclingAvailable &&
        this.isPermitted(ApiSitePermission.InventoryExecutePowerCyclePort) &&
        POWER_CYCLE,
    ].filter(isTruthy);
}
