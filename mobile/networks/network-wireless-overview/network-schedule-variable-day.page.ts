import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DayEnum } from '@common/core/day-enum';
import { ApiSitePermission } from '@common/wire/access';
import { ScheduleDayDetailsComponent } from '@mobile/blocks/schedules/schedule-day-details.component';
import { injectPermission } from '@mobile/site/inject-permission';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkPartPageBase } from '../network-part-page-base';

/** The hours of one day, in a schedule with different hours for each day. */
@Component({
  selector: 'app-network-schedule-variable-day',
  imports: [PAGE_PARTS, ScheduleDayDetailsComponent],
  providers: [WIRELESS_NETWORK_EDITOR],
  template: `
    <header id="network-schedule-variable-page-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="network-schedule-variable-page-page-content">
      <app-schedule-day-details
        [daySchedule]="dayScheduleData"
        [selectedDay]="day"
        [texts]="networkVariableDayTexts"
        [timeRangeTextsTexts]="networkVariableTimeRangeTexts"
        [readonly]="!canUpdate()"
        (dayScheduleChange)="weekSchedule.updateCarryingHours()"
      />
    </ion-content>
  `,
})
export class NetworkScheduleVariableDayPage extends NetworkPartPageBase {
  private readonly translateService = inject(TranslateService);
  private readonly service = inject(WirelessNetworkService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.NetworkUpdateSchedule);

  protected readonly headerOptions = {
    ...this.service.getSubPageHeader('network-schedule.title', 'network-schedule'),
    hasAlertsButton: true,
  };
  protected readonly weekSchedule = this.service.network.schedule.weekSchedule;
  protected readonly day = this.getDay(inject(ActivatedRoute).snapshot.paramMap.get('dayId'));
  protected readonly dayScheduleData = this.weekSchedule.getTimeRangeForDay(this.day);
  protected readonly networkVariableDayTexts = {
    label: this.translateService.instant('network-schedule.variable-hours.day-details.toggle-label'),
    descriptionEnabled: this.translateService.instant('network-schedule.variable-hours.day-details.description'),
  };
  protected readonly networkVariableTimeRangeTexts = {
    activeBetween: this.translateService.instant('network-schedule.variable-hours.day-details.text-between'),
  };

  private getDay(id: string | null) {
    return DayEnum.members.find(day => day.getId() === id) ?? DayEnum.MONDAY;
  }
}
