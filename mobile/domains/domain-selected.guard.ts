import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, RouterStateSnapshot } from '@angular/router';
import { SelectedAccountDetailsService } from '@common/account/selected-account-details.service';
import { EntityDetailsGuard } from '@common/backend/entity-details.guard';
import { READ_FAILED_MESSAGE } from '@common/backend/notification-display.service';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { Domain } from '@common/domains/domain';
import { DomainContainer } from '@common/domains/domain-container';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable, tap } from 'rxjs';

/** Selects the domain in the URL before any of its pages opens. */
@Injectable({ providedIn: 'root' })
export class DomainSelectedGuard extends EntityDetailsGuard<Domain, DomainContainer> {
  protected readonly datasource = inject(DomainDatasource);
  protected readonly selectedEntityService =
    inject<SelectedDomainService<Domain, DomainContainer>>(SelectedDomainService);
  protected override readonly pagesNeedEntity = true;
  private readonly selectedAccountDetailsService = inject(SelectedAccountDetailsService);
  private readonly navController = inject(NavController);

  override canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): Observable<GuardResult> {
    this.datasource.setAsCustomerRelated(!!this.selectedAccountDetailsService.getSelected()?.isYorbMultiCustomerUser());
    return super.canActivate(route, state).pipe(
      // without a message, the user's tap would seem to do nothing
      tap(result => result === false && this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE)),
    );
  }

  protected override onEntityLostReRoute() {
    void this.navController.navigateRoot('/domain-list');
  }
}
