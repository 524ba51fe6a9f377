import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult } from '@angular/router';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { map, Observable } from 'rxjs';

import { ClientListService } from '../client-list.service';
import { SiteInjectorHolder } from '../site-injector-holder';
import { MissingInSiteService } from './missing-in-site.service';

/** Makes what the address names the current one of its kind before its screen opens, which stays closed when the site has no such thing. */
@Injectable()
export abstract class EntitySelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);
  protected readonly missingInSiteService = inject(MissingInSiteService);

  /** Where the site lists such things. */
  protected abstract readonly listPath: string;

  /** Yields something once that is done, or nothing where it can't be. */
  protected abstract select(route: ActivatedRouteSnapshot, site: Injector): Observable<unknown>;

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    return this.select(route, this.siteInjectorHolder.injector).pipe(
      map(selected => !!selected || this.denyNavigation()),
    );
  }

  protected denyNavigation() {
    return this.missingInSiteService.denyNavigation(this.listPath);
  }
}

@Injectable({ providedIn: 'root' })
export class ClientSelectedGuard extends EntitySelectedGuard {
  protected readonly listPath = 'tabs/clients/client-list';
  private readonly errorHandler = inject(ErrorHandler);

  protected select({ paramMap }: ActivatedRouteSnapshot, site: Injector) {
    return site.get(ClientListService).setSelectedClientById(paramMap.get('id') ?? '');
  }

  protected override denyNavigation() {
    return this.missingInSiteService.denyNavigation(this.listPath, siteId =>
      this.errorHandler.handleError(new InactiveClientError(undefined, siteId)),
    );
  }
}
