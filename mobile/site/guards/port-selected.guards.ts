import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';

import { InventoryService } from '../inventory.service';
import { PortManagementService } from '../port-management.service';
import { SiteInjectorHolder } from '../site-injector-holder';

// A port screen edits a copy: the device that is shown elsewhere changes only once the copy has been saved.

@Injectable({ providedIn: 'root' })
export class EthernetPortSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot) {
    const { injector } = this.siteInjectorHolder;
    const port = injector.get(InventoryService).getCurrentDevice()?.config.findEthernetPort(Number(route.paramMap.get('id')));
    if (!port) return this.siteInjectorHolder.refuse();
    injector.get(PortManagementService).setEthernetPort(port.clone());
    return true;
  }
}

/** A link aggregation of a stack belongs to the stack, not to a member. */
@Injectable({ providedIn: 'root' })
export class TrunkPortSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot) {
    const { injector } = this.siteInjectorHolder;
    const trunkPort = injector.get(InventoryService).getCurrentDeviceEntitySummary()?.config.trunkPorts.findTrunkPort(Number(route.paramMap.get('id')));
    if (!trunkPort) return this.siteInjectorHolder.refuse();
    injector.get(PortManagementService).setTrunkPort(trunkPort.clone());
    return true;
  }
}
