import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';
import { EntityDetailsGuard } from '@common/backend/entity-details.guard';
import { SelectedThreatExceptionService, SelectedThreatService } from '@common/backend/selected-entities';
import { SelectableContainer, SelectableEntity } from '@common/backend/selected-entity.service';
import { SecurityThreatEvent } from '@common/security/security-threat-event';
import { SecurityThreatEventsDatasource, ThreatEventList } from '@common/security/security-threat-events.datasource';
import {
  SecurityThreatExceptionsDatasource,
  ThreatExceptionList,
} from '@common/security/security-threat-exceptions.datasource';
import { ThreatException } from '@common/security/threat-exception';
import { MissingInSiteService } from '@mobile/site/guards/missing-in-site.service';
import { map } from 'rxjs';

@Injectable()
abstract class SecurityDetailsGuard<
  E extends SelectableEntity,
  C extends SelectableContainer<E>,
> extends EntityDetailsGuard<E, C> {
  protected abstract readonly listPath: string;
  private readonly missingInSiteService = inject(MissingInSiteService);

  override canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot) {
    return super
      .canActivate(route, state)
      .pipe(map(isFound => isFound === true || this.missingInSiteService.denyNavigation(this.listPath)));
  }
}

@Injectable({ providedIn: 'root' })
export class ThreatDetailsGuard extends SecurityDetailsGuard<SecurityThreatEvent, ThreatEventList> {
  protected readonly listPath = 'tabs/security/threat-list';
  protected readonly datasource = inject(SecurityThreatEventsDatasource);
  protected readonly selectedEntityService =
    inject<SelectedThreatService<SecurityThreatEvent, ThreatEventList>>(SelectedThreatService);
}

@Injectable({ providedIn: 'root' })
export class ThreatExceptionDetailsGuard extends SecurityDetailsGuard<ThreatException, ThreatExceptionList> {
  protected readonly listPath = 'tabs/security/threat-exceptions-list';
  protected readonly datasource = inject(SecurityThreatExceptionsDatasource);
  protected readonly selectedEntityService =
    inject<SelectedThreatExceptionService<ThreatException, ThreatExceptionList>>(SelectedThreatExceptionService);
}
