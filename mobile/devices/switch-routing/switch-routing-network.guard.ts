import { Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';
import { EntitySelectedGuard } from '@mobile/site/guards/entity-selected.guards';
import { NetworkService } from '@mobile/site/network.service';
import { map, Observable, of } from 'rxjs';

/**
 * Guard for the routing settings of a network. Rejects the management network, which is always routed, and networks
 * that don't exist.
 */
@Injectable({ providedIn: 'root' })
export class SwitchRoutingNetworkGuard extends EntitySelectedGuard {
  protected readonly listPath = 'tabs/inventory/device-list';

  protected select({ params }: ActivatedRouteSnapshot, site: Injector): Observable<boolean> {
    const networkService = site.get(NetworkService);
    const cached = networkService.getWiredNetworkList();
    return (cached ? of(cached) : networkService.getWiredNetworkListOnce()).pipe(
      map(networks => networks.some(({ id, isManagement }) => id === params['wiredNetworkId'] && !isManagement)),
    );
  }
}
