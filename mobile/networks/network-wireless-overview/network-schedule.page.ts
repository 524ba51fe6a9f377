import { Component, DoCheck, inject } from '@angular/core';
import type { DayEnum } from '@common/core/day-enum';
import { deepClone } from '@common/core/records';
import { ApiSitePermission } from '@common/wire/access';
import { ScheduleSelectorComponent } from '@mobile/blocks/schedules/schedule-selector.component';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectPermission } from '@mobile/site/inject-permission';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkPartPageBase } from '../network-part-page-base';

/** The schedule of a wireless network, on sites where no policy sets it. */
@Component({
  selector: 'app-network-schedule',
  imports: [PAGE_PARTS, ScheduleSelectorComponent],
  providers: [WIRELESS_NETWORK_EDITOR],
  template: `
    <header id="network-schedule-page-header">
      <app-header [headerOptions]="headerOptions" [editionStatus]="{ isEdited: !isDaysValid, isValid: isDaysValid }" />
    </header>
    <ion-content id="network-schedule-page-content">
      <app-schedule-selector
        [schedule]="schedule"
        [showToggle]="true"
        [texts]="networkSchedulePageTexts"
        [timeRangeTexts]="networkScheduleTimeRangeTexts"
        [readonly]="!canUpdate()"
        (selectedDayChange)="goToDayDetails($event)"
      />
    </ion-content>
  `,
})
export class NetworkSchedulePage extends NetworkPartPageBase implements DoCheck {
  private readonly goTo = injectGoTo();
  private readonly translateService = inject(TranslateService);
  private readonly service = inject(WirelessNetworkService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.NetworkUpdateSchedule);
  private readonly initialSchedule = this.service.network.schedule;

  protected readonly headerOptions = {
    ...this.service.getSubPageHeader('network-schedule.title'),
    hasAlertsButton: true,
    isSubPage: true,
  };
  protected readonly schedule = deepClone(this.initialSchedule);
  protected readonly networkSchedulePageTexts = {
    variableDescription: this.translateService.instant('network-schedule.variable-hours.title'),
    descriptionEnabled: this.translateService.instant('network-schedule.enabled.description'),
    descriptionDisabled: this.translateService.instant('network-schedule.disabled.description'),
  };
  protected readonly networkScheduleTimeRangeTexts = {
    activeAllDay: this.translateService.instant('network-schedule.active-hours.text-all-day'),
    activeBetween: this.translateService.instant('network-schedule.active-hours.text-between'),
  };

  get isDaysValid() {
    return !this.schedule.isWithoutDay;
  }

  /**
   * Writes the schedule into the network. Runs on each change detection, because the selector modifies the schedule in
   * place. A schedule without any day is invalid and isn't saved.
   */
  ngDoCheck() {
    this.service.network.schedule = this.isDaysValid ? this.schedule : this.initialSchedule;
  }

  protected goToDayDetails(day: DayEnum) {
    this.goTo('network-schedule-variable-day', day.getId());
  }
}
