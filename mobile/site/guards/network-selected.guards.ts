import { Injectable } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';
import { Observable, of } from 'rxjs';

import { WIRED_NETWORK_EDITOR, WIRELESS_NETWORK_EDITOR } from '../network-editors';
import { WiredNetworkService } from '../wired-network.service';
import { WirelessNetworkService } from '../wireless-network.service';
import { EntitySelectedGuard } from './entity-selected.guards';

// These guards load the network of the URL into its editor. If the URL has no ID, they create a new network. If the
// editor is already open, they keep the user's changes.

@Injectable({ providedIn: 'root' })
export class WiredNetworkSelectedGuard extends EntitySelectedGuard {
  protected readonly listPath = 'tabs/network';

  protected select(route: ActivatedRouteSnapshot) {
    return prepare(WIRED_NETWORK_EDITOR.getInjector(route).get(WiredNetworkService), route);
  }
}

@Injectable({ providedIn: 'root' })
export class WirelessNetworkSelectedGuard extends EntitySelectedGuard {
  protected readonly listPath = 'tabs/network';

  protected select(route: ActivatedRouteSnapshot) {
    return prepare(WIRELESS_NETWORK_EDITOR.getInjector(route).get(WirelessNetworkService), route);
  }
}

function prepare(
  service: WiredNetworkService | WirelessNetworkService,
  { paramMap }: ActivatedRouteSnapshot,
): Observable<unknown> {
  return service.network ? of(service.network) : service.initNetwork(paramMap.get('networkId'));
}
