import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult } from '@angular/router';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { map, Observable } from 'rxjs';

import { ClientListService } from '../client-list.service';
import { SiteInjectorHolder } from '../site-injector-holder';
import { MissingInSiteService } from './missing-in-site.service';

/** Selects the entity of the URL before its page opens. Denies the navigation if the site has no such entity. */
@Injectable()
export abstract class EntitySelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);
  protected readonly missingInSiteService = inject(MissingInSiteService);

  /** The page that lists these entities. */
  protected abstract readonly listPath: string;

  /** Emits a truthy value when the entity is selected, a falsy one if that isn't possible. */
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
