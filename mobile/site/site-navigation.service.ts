import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { NotificationDisplayService, READ_FAILED_MESSAGE } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { openingBar } from '@mobile/shell/opening-bar';
import { filter, finalize, Observable, takeUntil } from 'rxjs';

import { InventoryService } from './inventory.service';
import { NavigationService } from './navigation.service';
import { NetworkService } from './network.service';
import { NetworksRoutePathEnum } from './route-paths';

/**
 * Navigation within a site. Looks up the type of an entity before opening its page: devices and stacks have different
 * pages, and so have wired and wireless networks.
 */
@Injectable()
export class SiteNavigationService extends NavigationService {
  private readonly inventoryService = inject(InventoryService);
  private readonly networkService = inject(NetworkService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly router = inject(Router);

  override navigateToNetworkOverview(networkId: string) {
    this.openAfterResponse(this.networkService.getWiredNetworkListOnce(), () => {
      const network = this.networkService.getCachedWiredNetworkContainer()?.getEntity(networkId);
      // if the network has been deleted, the guard of the page shows a message
      this.fromSiteNavigateTo(
        'network',
        network?.isWireless ? NetworksRoutePathEnum.WIRELESS_OVERVIEW : NetworksRoutePathEnum.WIRED_OVERVIEW,
        networkId,
      );
    });
  }

  override navigateToInventoryDetails(deviceOrStackId: string) {
    this.openAfterResponse(this.inventoryService.combinedInventoryDatasource.getOnceRecent(), inventory => {
      const page = inventory.findStack(deviceOrStackId) ? 'device-stack-details' : 'device-details';
      this.fromSiteNavigateTo('inventory', page, deviceOrStackId);
    });
  }

  /** Opens the page when the response arrives, unless the user has navigated elsewhere meanwhile. */
  private openAfterResponse<T>(reading: Observable<T>, open: (reply: T) => void) {
    const navigationStart = this.router.events.pipe(filter(event => event instanceof NavigationStart));
    const bar = openingBar.subscribe();
    reading
      .pipe(
        takeUntil(navigationStart),
        finalize(() => bar.unsubscribe()),
      )
      .subscribe({
        next: open,
        error: (error: unknown) => {
          this.logger.error(describeError(error));
          this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
        },
      });
  }
}
