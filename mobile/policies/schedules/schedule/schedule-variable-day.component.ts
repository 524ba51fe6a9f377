import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { ScheduleOperatingHoursComponent } from '@mobile/blocks/schedules/schedule-operating-hours.component';
import { ScheduleStepRoutePathEnum } from '@mobile/site/route-paths';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { SCHEDULE_EDITOR, ScheduleFormEditService } from './schedule-editor';

/** The hours of a single day. The previous page saves them together with the schedule. */
@Component({
  selector: 'app-schedule-variable-day',
  imports: [PAGE_PARTS, ScheduleOperatingHoursComponent],
  providers: [SCHEDULE_EDITOR],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content>
      @if (dayForm) {
        <app-section-separator [text]="title"
          ><app-schedule-operating-hours [editForm]="dayForm.scheduleTimeRangeForm" [readonly]="!canEdit()"
        /></app-section-separator>
      }
    </ion-content>
  `,
})
export class ScheduleVariableDayComponent {
  private readonly permissionsService = inject(PermissionsService);
  private readonly form = inject(ScheduleFormEditService).formEditable;

  private readonly isNew = !!this.form?.isNew;
  protected readonly dayForm = this.form?.getCurrentScheduleVariableDayForm();
  protected readonly title: string = inject(TranslateService).instant(
    'schedules.section-operating-hours.title-variable-days',
    { day: this.form?.getCurrentScheduleVariableDay()?.getStr() },
  );
  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: 'schedules.details.title',
    hasAlertsButton: !this.isNew,
  };

  constructor() {
    const commands = ['..', ScheduleStepRoutePathEnum.IDENTIFICATION];
    // there is no form if the user opened the page by its URL
    if (!this.dayForm)
      void inject(NavController).navigateRoot(commands, {
        relativeTo: inject(ActivatedRoute),
        replaceUrl: true,
        animated: false,
      });
  }

  protected canEdit() {
    return this.permissionsService.has(
      this.isNew ? ApiSitePermission.SchedulesCreateAll : ApiSitePermission.SchedulesUpdateAll,
    );
  }
}
