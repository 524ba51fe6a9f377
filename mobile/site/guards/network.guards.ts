/*
 * Holds back a network page until the wired or wireless service has prepared the network of the
 * URL. Both guards take their service from the site's injector, pass networkId to initNetwork(),
 * and answer with refuse() if no network results.
 */
import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult } from '@angular/router';
import { map, Observable } from 'rxjs';

import { SiteInjectorHolder } from '../site-injector-holder';
import { WiredNetworkService } from '../wired-network.service';
import { WirelessNetworkService } from '../wireless-network.service';

@Injectable({ providedIn: 'root' })
export class WiredNetworkSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    const networks = this.siteInjectorHolder.injector.get(WiredNetworkService);
    // Without a networkId in the route, null is passed on, and initNetwork() decides what that
    // means.
    return networks.initNetwork(route.paramMap.get('networkId')).pipe(map(network => !!network || this.siteInjectorHolder.refuse()));
  }
}

@Injectable({ providedIn: 'root' })
export class WirelessNetworkSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    const networks = this.siteInjectorHolder.injector.get(WirelessNetworkService);
    // The network itself is no valid guard result, so it is reduced to true.
    return networks.initNetwork(route.paramMap.get('networkId')).pipe(map(network => !!network || this.siteInjectorHolder.refuse()));
  }
}
