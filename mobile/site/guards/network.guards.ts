import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult } from '@angular/router';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { finalize, first, map, Observable, race, tap } from 'rxjs';

import { NetworkService } from '../network.service';
import { SiteInjectorHolder } from '../site-injector-holder';
import { WiredNetworkService } from '../wired-network.service';
import { WirelessNetworkService } from '../wireless-network.service';

/** The networks are read while a page of theirs is open; the first one opens once they are known. */
@Injectable({ providedIn: 'root' })
export class WiredNetworksPollingGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);

  canActivate(): GuardResult | Observable<GuardResult> {
    const { networkService } = this;
    networkService.startPolling();
    if (networkService.getWiredNetworkList()?.length) return true;
    const refused = this.siteInjectorHolder.refuse();
    let isOpen = false;
    return race(
      networkService.getWiredNetworkContainerPeriodically().pipe(map(() => true)),
      this.wiredNetworkDatasource.getReadFailedObservable().pipe(map(() => refused)),
    ).pipe(
      first(),
      tap(result => (isOpen = result === true)),
      // whoever is refused, or turns elsewhere meanwhile, never leaves the area
      finalize(() => isOpen || networkService.stopPulling()),
    );
  }

  canDeactivate() {
    this.networkService.stopPulling();
    return true;
  }

  private get networkService() {
    return this.siteInjectorHolder.injector.get(NetworkService);
  }
}

@Injectable({ providedIn: 'root' })
export class WiredNetworkSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    const networks = this.siteInjectorHolder.injector.get(WiredNetworkService);
    return networks.initNetwork(route.paramMap.get('networkId')).pipe(map(network => !!network || this.siteInjectorHolder.refuse()));
  }
}

@Injectable({ providedIn: 'root' })
export class WirelessNetworkSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    const networks = this.siteInjectorHolder.injector.get(WirelessNetworkService);
    return networks.initNetwork(route.paramMap.get('networkId')).pipe(map(network => !!network || this.siteInjectorHolder.refuse()));
  }
}
