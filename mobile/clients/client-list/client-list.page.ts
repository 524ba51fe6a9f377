import { Component } from '@angular/core';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { isTruthy } from '@common/core/lists';
import { ApiSitePermission } from '@common/wire/access';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { ClientActionEnum, ClientListTypeEnum } from '@mobile/site/client-list.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ClientListPageBase } from '../client-list-page-base';
import { ClientRowAction, ClientRowsComponent } from '../client-rows.component';

const ADD: ClientRowAction = {
  action: ClientActionEnum.ADD_TO_WATCHLIST,
  icon: 'qv-client-watchlist',
  label: 'client-overview.more-actions.watchlist-add',
};
const POWER_CYCLE: ClientRowAction = {
  action: ClientActionEnum.POWER_CYCLE,
  icon: 'qv-power-cycle',
  label: 'client-overview.more-actions.power-cycle',
};
const BLOCK: ClientRowAction = {
  action: ClientActionEnum.BLOCK,
  icon: 'qv-client-blocked',
  label: 'client-overview.more-actions.block',
  isDanger: true,
};

/**
 * The connected clients, those with the worst health first. Other screens can filter the list, for example by network.
 */
@Component({
  selector: 'app-client-list',
  imports: [PAGE_PARTS, ClientRowsComponent, EmptyStateComponent, NavigationTabsComponent, SubBannerComponent],
  template: `
    <header id="clients-list-page-header">
      <app-header [headerOptions]="headerOptions" />
      @if (clientListService.clientFilter; as filter) {
        <app-sub-banner [label]="filter.label" />
      } @else {
        <app-navigation-tabs [selectTabs]="clientListService.topNavigationTabs" [selectedTabId]="selectedTabId" />
      }
    </header>
    <ion-content id="clients-list-page-content" [scrollY]="false">
      @if (!clientListService.clientListReady) {
        <app-pending-state [loadState]="loadState" />
      } @else if (!clientListService.clientList.length) {
        <app-empty-state iconClass="qv-client" title="clients-list.text-empty-list" />
      }
      <app-client-rows [clients]="clientListService.clientList" [actionsOf]="actionsOf" />
    </ion-content>
  `,
})
export class ClientListPage extends ClientListPageBase {
  protected readonly selectedTabId = String(ClientListTypeEnum.CONNECTED);

  protected readonly actionsOf = (client: ClientListEntry): ClientRowAction[] =>
    [
      !client.isWatchlisted &&
        this.clientListService.canAddWatchlistClient &&
        this.isPermitted(ApiSitePermission.ClientExecuteAddToWatchlist) &&
        ADD,
      client.isPowerCyclingAvailable &&
        this.isPermitted(ApiSitePermission.InventoryExecutePowerCyclePort) &&
        POWER_CYCLE,
      client.isBlockable && !client.isBlocked && this.isPermitted(ApiSitePermission.BlockedClientCreateAll) && BLOCK,
    ].filter(isTruthy);
}
