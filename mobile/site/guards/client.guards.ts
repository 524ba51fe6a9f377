/*
 * Opens a route only after ClientListService has selected the client whose id is in the URL; if no
 * client comes back, the answer of refuse() decides the navigation.
 */
import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult } from '@angular/router';
import { map, Observable } from 'rxjs';

import { ClientListService } from '../client-list.service';
import { SiteInjectorHolder } from '../site-injector-holder';

@Injectable({ providedIn: 'root' })
export class ClientSelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    const clients = this.siteInjectorHolder.injector.get(ClientListService);
    // paramMap.get() returns null for a missing id, which is replaced by an empty string.
    return clients.setSelectedClientById(route.paramMap.get('id') ?? '').pipe(map(client => !!client || this.siteInjectorHolder.refuse()));
  }
}
