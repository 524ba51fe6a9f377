import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { DayEnum } from '@common/core/day-enum';
import { ApiSitePermission } from '@common/wire/access';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { ScheduleSelectorComponent } from '@mobile/blocks/schedules/schedule-selector.component';
import { UpdateRequiredComponent } from '@mobile/blocks/update-required.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectMainPage } from '@mobile/site/main-page';
import { POWER_SCHEDULE_EDITOR } from '@mobile/site/port-editors';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/**
 * Edits the hours during which the switches of the site supply power to connected devices. Changes are saved when the
 * user leaves the page. If the page was opened from a port, they are saved together with the port instead.
 */
@Component({
  selector: 'app-power-schedule',
  imports: [PAGE_PARTS, FormsModule, LinkItemBlockComponent, ScheduleSelectorComponent, UpdateRequiredComponent],
  providers: [POWER_SCHEDULE_EDITOR],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'power-schedule.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
        [editionStatus]="{ isEdited: isWithoutDay, isValid: false }"
      />
    </header>
    <ion-content>
      @if (poeSchedule; as poeSchedule) {
        @if (poeSchedule.isApiVersionIncompatible) {
          <app-update-required />
        } @else {
          <app-schedule-selector
            [texts]="{ variableDescription: translate('power-schedule.variable-hours.title') }"
            [timeRangeTexts]="{
              activeAllDay: translate('power-schedule.active-hours.text-all-day'),
              activeBetween: translate('power-schedule.active-hours.text-between'),
            }"
            [readonly]="!canUpdate()"
            [ngModel]="poeSchedule.schedule"
            (selectedDayChange)="goToDay($event)"
          />
          @if (poeSchedule.poeScheduleDeviceMappings.length) {
            <app-section-separator text="power-schedule.link-port-assignment.title">
              <app-link-item-block
                iconName="qv-poe-schedule"
                label="power-schedule.link-port-assignment.title"
                descriptiveLabel="power-schedule.link-port-assignment.description"
                (click)="goTo('power-schedule-port-assignment')"
              />
            </app-section-separator>
          }
        }
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class PowerSchedulePage {
  private readonly powerScheduleService = inject(PowerScheduleService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.PoeScheduleUpdateAll);
  private readonly translateService = inject(TranslateService);
  protected readonly goTo = injectGoTo();
  protected readonly mainPage = injectMainPage();
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.powerScheduleService.openDraft(),
    () => undefined,
  );

  protected get poeSchedule() {
    return this.powerScheduleService.draft;
  }

  protected get isWithoutDay() {
    return !!this.poeSchedule?.schedule.isWithoutDay;
  }

  ionViewWillLeave() {
    this.powerScheduleService.keepDraft();
  }

  protected goToDay({ id }: DayEnum) {
    this.goTo('power-schedule-variable-day', id);
  }

  protected translate(key: string): string {
    return this.translateService.instant(key);
  }
}
