import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult } from '@angular/router';

import { InventoryService } from '../inventory.service';
import { PORT_EDITOR } from '../port-editors';
import { PortManagementService } from '../port-management.service';
import { SiteInjectorHolder } from '../site-injector-holder';

// These guards give the pages of a port a copy to edit. Other pages show the changes only after they are saved.

@Injectable({ providedIn: 'root' })
export class EthernetPortSelectedGuard {
  protected readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot): GuardResult {
    const inventoryService = this.siteInjectorHolder.injector.get(InventoryService);
    const editor = PORT_EDITOR.getInjector(route).get(PortManagementService);
    return (
      this.open(editor, [
        Number(route.paramMap.get('id')),
        inventoryService.getCurrentDevice(),
        inventoryService.getCurrentDeviceStack(),
      ]) || this.siteInjectorHolder.denyNavigation()
    );
  }

  protected open(editor: PortManagementService, args: Parameters<PortManagementService['openPort']>) {
    return editor.openPort(...args);
  }
}

/** The guard for a link aggregation. In a stack, a link aggregation belongs to the stack, not to one of its members. */
@Injectable({ providedIn: 'root' })
export class TrunkPortSelectedGuard extends EthernetPortSelectedGuard {
  protected override open(editor: PortManagementService, args: Parameters<PortManagementService['openTrunkPort']>) {
    return editor.openTrunkPort(...args);
  }
}
