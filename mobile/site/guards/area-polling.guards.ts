import { inject, Injectable, ProviderToken } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, Router } from '@angular/router';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { getNavigationOutcome } from '@mobile/shell/navigation-outcome';
import { first, map, Observable, race } from 'rxjs';

import { ClientListService } from '../client-list.service';
import { InventoryService } from '../inventory.service';
import { NetworkService } from '../network.service';
import { NetworksRoutePathEnum } from '../route-paths';
import { SiteInjectorHolder } from '../site-injector-holder';

/**
 * Base class of guards that poll the data of an area of a site. Polling starts with the navigation to the first page of
 * the area, and ends when the user has left the area. A failed navigation changes nothing.
 */
@Injectable()
abstract class AreaPollingGuard<Service extends object> {
  protected readonly siteInjectorHolder = inject(SiteInjectorHolder);
  private readonly router = inject(Router);
  /**
   * The number of open routes of the area. Each area has two routes, one with the tab bar and one without. When the
   * user goes from one route to the other, both are open for a moment, and polling must continue.
   */
  private readonly openCounts = new WeakMap<Service, number>();

  protected abstract readonly serviceType: ProviderToken<Service>;
  protected abstract readonly start: (service: Service) => void;
  protected abstract readonly stop: (service: Service) => void;

  canActivate(_area: ActivatedRouteSnapshot): GuardResult | Observable<GuardResult> {
    const { service } = this;
    if (this.countOpenings(service, 1) === 1) this.start(service);
    getNavigationOutcome(this.router).subscribe(hasArrived => hasArrived || this.leave(service));
    return true;
  }

  canDeactivate() {
    const { service } = this;
    getNavigationOutcome(this.router).subscribe(hasArrived => hasArrived && this.leave(service));
    return true;
  }

  protected get service() {
    return this.siteInjectorHolder.injector.get(this.serviceType);
  }

  private leave(service: Service) {
    if (this.countOpenings(service, -1) === 0) this.stop(service);
  }

  private countOpenings(service: Service, change: number) {
    const count = (this.openCounts.get(service) ?? 0) + change;
    this.openCounts.set(service, count);
    return count;
  }
}

@Injectable({ providedIn: 'root' })
export class ClientsPollingGuard extends AreaPollingGuard<ClientListService> {
  protected readonly serviceType = ClientListService;
  protected readonly start = (clients: ClientListService) => clients.startPolling();
  protected readonly stop = (clients: ClientListService) => clients.stopPolling();
}

@Injectable({ providedIn: 'root' })
export class InventoryPollingGuard extends AreaPollingGuard<InventoryService> {
  protected readonly serviceType = InventoryService;
  protected readonly start = (inventory: InventoryService) => inventory.enterInventory();
  protected readonly stop = (inventory: InventoryService) => inventory.leaveInventory();
}

/** Pages that open before the networks have loaded, and show a skeleton. */
const PAGES_WITH_SKELETON: (string | undefined)[] = [
  NetworksRoutePathEnum.LAN,
  NetworksRoutePathEnum.WAN,
  NetworksRoutePathEnum.WAN_REDUNDANCY,
];

/** Polls the networks. Waits for them before the area opens, except for pages that can open without them. */
@Injectable({ providedIn: 'root' })
export class WiredNetworksPollingGuard extends AreaPollingGuard<NetworkService> {
  protected readonly serviceType = NetworkService;
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  protected readonly start = (networks: NetworkService) => networks.startPolling();
  protected readonly stop = (networks: NetworkService) => networks.stopPulling();

  override canActivate(area: ActivatedRouteSnapshot): GuardResult | Observable<GuardResult> {
    const { service } = this;
    super.canActivate(area);
    if (PAGES_WITH_SKELETON.includes(area.firstChild?.routeConfig?.path) || service.getWiredNetworkList()?.length)
      return true;
    return race(
      service.getWiredNetworkContainerPeriodically().pipe(map(() => true)),
      this.wiredNetworkDatasource.getReadFailedObservable().pipe(map(() => this.siteInjectorHolder.denyNavigation())),
    ).pipe(first());
  }
}
