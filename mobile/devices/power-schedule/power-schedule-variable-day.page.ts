import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DayEnum } from '@common/core/day-enum';
import { ApiSitePermission } from '@common/wire/access';
import { ScheduleDayDetailsComponent } from '@mobile/blocks/schedules/schedule-day-details.component';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectMainPage } from '@mobile/site/main-page';
import { POWER_SCHEDULE_EDITOR } from '@mobile/site/port-editors';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The hours of one day of the power schedule. */
@Component({
  selector: 'app-power-schedule-variable-day',
  imports: [PAGE_PARTS, ScheduleDayDetailsComponent],
  providers: [POWER_SCHEDULE_EDITOR],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'power-schedule.title',
          backButtonDefaultHref: address,
          hasAlertsButton: true,
        }"
      />
    </header>
    <ion-content>
      @if (weekSchedule; as week) {
        <app-schedule-day-details
          [daySchedule]="day && week.getTimeRangeForDay(day)"
          [selectedDay]="day"
          [texts]="{ label: translate('toggle-label'), descriptionEnabled: translate('description') }"
          [timeRangeTextsTexts]="{ activeBetween: translate('text-between') }"
          [readonly]="!canUpdate()"
          (dayScheduleChange)="week.updateCarryingHours()"
        />
      }
    </ion-content>
  `,
})
export class PowerScheduleVariableDayPage {
  private readonly powerScheduleService = inject(PowerScheduleService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.PoeScheduleUpdateAll);
  private readonly translateService = inject(TranslateService);
  private readonly mainPage = injectMainPage(() => this.weekSchedule);
  protected readonly address = this.mainPage.address;
  protected readonly day = DayEnum.fromId(inject(ActivatedRoute).snapshot.paramMap.get('dayId') ?? '');

  protected get weekSchedule() {
    return this.powerScheduleService.draft?.schedule.weekSchedule;
  }

  protected translate(text: string): string {
    return this.translateService.instant(`power-schedule.variable-hours.day-details.${text}`);
  }
}
