import { inject, Injectable } from '@angular/core';

import { InventoryService } from '../inventory.service';
import { SiteInjectorHolder } from '../site-injector-holder';

/** The devices are read while a page of the inventory is open. */
@Injectable({ providedIn: 'root' })
export class InventoryPollingGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate() {
    this.inventoryService.enterInventory();
    return true;
  }

  canDeactivate() {
    this.inventoryService.leaveInventory();
    return true;
  }

  private get inventoryService() {
    return this.siteInjectorHolder.injector.get(InventoryService);
  }
}
