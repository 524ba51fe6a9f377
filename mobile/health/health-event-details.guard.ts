import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';
import { EntityDetailsGuard } from '@common/backend/entity-details.guard';
import { SelectedSystemHealthEventService } from '@common/backend/selected-entities';
import { EventsDatasource } from '@common/health/events.datasource';
import { SiteEvent, SiteEventList } from '@common/health/site-event';
import { MissingInSiteService } from '@mobile/site/guards/missing-in-site.service';
import { map } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class HealthEventDetailsGuard extends EntityDetailsGuard<SiteEvent, SiteEventList> {
  protected readonly datasource = inject(EventsDatasource);
  protected readonly selectedEntityService = inject<SelectedSystemHealthEventService<SiteEvent, SiteEventList>>(
    SelectedSystemHealthEventService,
  );
  private readonly missingInSiteService = inject(MissingInSiteService);

  override canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot) {
    return super
      .canActivate(route, state)
      .pipe(
        map(
          isFound =>
            isFound === true || this.missingInSiteService.denyNavigation('tabs/system-health/health-event-list'),
        ),
      );
  }
}
