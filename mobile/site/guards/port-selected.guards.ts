import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';

import { InventoryService } from '../inventory.service';
import { PORT_EDITOR } from '../port-editors';
import { PortManagementService } from '../port-management.service';
import { SiteInjectorHolder } from '../site-injector-holder';

// The pages of a port change a copy: the device that is shown elsewhere changes only once the copy has been saved.

@Injectable({ providedIn: 'root' })
export class EthernetPortSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot) {
    const inventoryService = this.siteInjectorHolder.injector.get(InventoryService);
    const portManagementService = PORT_EDITOR.reach(route).get(PortManagementService);
    const number = Number(route.paramMap.get('id'));
    return portManagementService.openPort(number, inventoryService.getCurrentDevice(), inventoryService.getCurrentDeviceStack()) || this.siteInjectorHolder.refuse();
  }
}

/** A link aggregation of a stack belongs to the stack, not to a member. */
@Injectable({ providedIn: 'root' })
export class TrunkPortSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot) {
    const inventoryService = this.siteInjectorHolder.injector.get(InventoryService);
    const portManagementService = PORT_EDITOR.reach(route).get(PortManagementService);
    const number = Number(route.paramMap.get('id'));
    return portManagementService.openTrunkPort(number, inventoryService.getCurrentDevice(), inventoryService.getCurrentDeviceStack()) || this.siteInjectorHolder.refuse();
  }
}
