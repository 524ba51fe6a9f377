import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, Router } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { map, Observable } from 'rxjs';

import { ClientListService } from '../client-list.service';
import { getNavigationOutcome, isGoingBack } from '../navigation-outcome';
import { SiteInjectorHolder } from '../site-injector-holder';

/** Makes what the address names the current one of its kind before its screen opens, which stays closed when the site has no such thing. */
@Injectable()
export abstract class EntitySelectedGuard {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  /** Where the site lists such things. */
  protected abstract readonly listPath: string;

  /** Yields something once that is done, or nothing where it can't be. */
  protected abstract select(route: ActivatedRouteSnapshot, site: Injector): Observable<unknown>;

  canActivate(route: ActivatedRouteSnapshot): Observable<GuardResult> {
    const isReturning = isGoingBack(this.router, this.navController);
    return this.select(route, this.siteInjectorHolder.injector).pipe(map(selected => !!selected || (isReturning ? this.leave() : this.siteInjectorHolder.refuse())));
  }

  /** The way back leads past what is gone by now. */
  protected goToList(siteId: string) {
    void this.navController.navigateBack(`/site/${encodeURIComponent(siteId)}/${this.listPath}`);
  }

  private leave(): GuardResult {
    const siteId = this.selectedSiteService.getSelectedId() ?? '';
    getNavigationOutcome(this.router).subscribe(() => this.goToList(siteId));
    return false;
  }
}

@Injectable({ providedIn: 'root' })
export class ClientSelectedGuard extends EntitySelectedGuard {
  protected readonly listPath = 'tabs/clients/client-list';
  private readonly errorHandler = inject(ErrorHandler);

  protected select({ paramMap }: ActivatedRouteSnapshot, site: Injector) {
    return site.get(ClientListService).setSelectedClientById(paramMap.get('id') ?? '');
  }

  protected override goToList(siteId: string) {
    this.errorHandler.handleError(new InactiveClientError(undefined, siteId));
  }
}
