import { inject, Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult } from '@angular/router';
import { map, Observable } from 'rxjs';

import { ClientListService } from '../client-list.service';
import { SiteInjectorHolder } from '../site-injector-holder';

/** Makes what the address names the current one of its kind before its screen opens, which stays closed when the site has no such thing. */
@Injectable()
export abstract class EntitySelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  /** Yields something once that is done, or nothing where it can't be. */
  protected abstract select(route: ActivatedRouteSnapshot, site: Injector): Observable<unknown>;

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    return this.select(route, this.siteInjectorHolder.injector).pipe(map(selected => !!selected || this.siteInjectorHolder.refuse()));
  }
}

@Injectable({ providedIn: 'root' })
export class ClientSelectedGuard extends EntitySelectedGuard {
  protected select({ paramMap }: ActivatedRouteSnapshot, site: Injector) {
    return site.get(ClientListService).setSelectedClientById(paramMap.get('id') ?? '');
  }
}
