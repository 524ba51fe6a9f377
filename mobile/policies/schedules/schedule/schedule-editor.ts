import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, RouterStateSnapshot } from '@angular/router';
import { EntityDetailsGuard } from '@common/backend/entity-details.guard';
import { SelectedScheduleService } from '@common/backend/selected-entities';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import type { ScheduleContainer } from '@common/schedules/schedule-container';
import { SchedulesDatasource } from '@common/schedules/schedules.datasource';
import type { SiteSchedule } from '@common/schedules/site-schedule';
import { sharedByPages } from '@mobile/site/shared-by-pages';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';
import { map } from 'rxjs';

import type { ScheduleIdentificationForm } from './schedule-identification-form';

/** Manages the form that the pages of a schedule share. */
@Injectable()
export class ScheduleFormEditService extends PageFormEditionService<ScheduleIdentificationForm> {}

/** Guard that selects the schedule in the URL, and keeps it up to date while its pages are open. */
@Injectable()
export class ScheduleDetailsGuard extends EntityDetailsGuard<SiteSchedule, ScheduleContainer> {
  protected readonly datasource = inject(SchedulesDatasource);
  protected readonly selectedEntityService =
    inject<SelectedScheduleService<SiteSchedule, ScheduleContainer>>(SelectedScheduleService);
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  override canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot) {
    return super
      .canActivate(route, state)
      .pipe(map(isFound => isFound === true || this.siteInjectorHolder.denyNavigation()));
  }
}

/** Services shared by the pages of a schedule. Add them to the `providers` of each page. */
export const SCHEDULE_EDITOR = sharedByPages(
  DependenciesService,
  EditionStateService,
  ScheduleDetailsGuard,
  ScheduleFormEditService,
  SelectedScheduleService,
);

export const scheduleDetailsGuard: CanActivateFn = (route, state) =>
  SCHEDULE_EDITOR.getInjector(route).get(ScheduleDetailsGuard).canActivate(route, state);
