import { inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';

import { InventoryService } from './inventory.service';
import { NavigationService } from './navigation.service';

/** Inside a site its devices are known, so that each can be opened by its identifier alone. */
@Injectable()
export class SiteNavigationService extends NavigationService {
  private readonly inventoryService = inject(InventoryService);

  override navigateToInventoryDetails(deviceOrStackId: string) {
    this.inventoryService.combinedInventoryDatasource.getOnceRecent().subscribe({
      next: inventory => this.fromSiteNavigateTo('inventory', inventory.findStack(deviceOrStackId) ? 'device-stack-details' : 'device-details', deviceOrStackId),
      error: (error: unknown) => this.logger.error(describeError(error)),
    });
  }
}
