import { Injectable } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';
import { Observable, of } from 'rxjs';

import { WIRED_NETWORK_EDITOR, WIRELESS_NETWORK_EDITOR } from '../network-editors';
import { WiredNetworkService } from '../wired-network.service';
import { WirelessNetworkService } from '../wireless-network.service';
import { EntitySelectedGuard } from './entity-selected.guards';

// A URL without an ID creates a new network. An editor that is still open keeps the user's changes.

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
