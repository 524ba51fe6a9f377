import { inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';

import { InventoryService } from './inventory.service';
import { NavigationService } from './navigation.service';
import { NetworkService } from './network.service';
import { NetworksRoutePathEnum } from './route-paths';

/** Inside a site its devices and networks are known, so that each can be opened by its identifier alone. */
@Injectable()
export class SiteNavigationService extends NavigationService {
  private readonly inventoryService = inject(InventoryService);
  private readonly networkService = inject(NetworkService);

  override navigateToNetworkOverview(networkId: string) {
    this.networkService.getWiredNetworkListOnce().subscribe({
      next: () => {
        const network = this.networkService.getCachedWiredNetworkContainer()?.getEntity(networkId);
        if (network) this.fromSiteNavigateTo('network', network.isWireless ? NetworksRoutePathEnum.WIRELESS_OVERVIEW : NetworksRoutePathEnum.WIRED_OVERVIEW, networkId);
      },
      error: (error: unknown) => this.logger.error(describeError(error)),
    });
  }

  override navigateToInventoryDetails(deviceOrStackId: string) {
    this.inventoryService.combinedInventoryDatasource.getOnceRecent().subscribe({
      next: inventory => this.fromSiteNavigateTo('inventory', inventory.findStack(deviceOrStackId) ? 'device-stack-details' : 'device-details', deviceOrStackId),
      error: (error: unknown) => this.logger.error(describeError(error)),
    });
  }
}
