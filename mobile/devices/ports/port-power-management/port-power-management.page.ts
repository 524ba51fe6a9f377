import { Component, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { PoePowerManagementModeEnum } from '@common/ports/poe-power-management-mode-enum';
import { PoePriorityEnum } from '@common/ports/poe-priority-enum';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectMainPage } from '@mobile/site/main-page';
import { PORT_EDITOR, POWER_SCHEDULE_EDITOR } from '@mobile/site/port-editors';
import { PortManagementService } from '@mobile/site/port-management.service';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { PortPowerScheduleComponent } from '../port-power-schedule.component';

/** The power settings of a port. The page of the port saves them. */
@Component({
  selector: 'app-port-power-management',
  imports: [PAGE_PARTS, FormsModule, PortPowerScheduleComponent, RadioGroupBlockComponent],
  providers: [PORT_EDITOR, POWER_SCHEDULE_EDITOR],
  template: `
    <header id="port-power-management-page-header">
      <app-header
        [headerOptions]="{
          headerTitleKey: 'port-power-management.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
      />
    </header>
    <ion-content id="port-power-management-page-content">
      @let port = ethernetPort;
      @if (port.capabilities.editablePoePowerManagement) {
        <p class="ion-padding">{{ 'port-power-management.description' | translate }}</p>
        <app-radio-group-block
          [radioItems]="poePowerManagementModeRadioOptions"
          [readonly]="!canUpdate()"
          [(ngModel)]="port.poePowerManagementMode"
        />
        <app-section-separator text="port-power-management.priority-title">
          <app-radio-group-block
            [radioItems]="poePriorityRadioOptions"
            [readonly]="!canUpdate()"
            [(ngModel)]="port.poePriority"
          />
        </app-section-separator>
      }
      @if (port.capabilities.editablePoeSchedule) {
        <app-section-separator text="port-power-management.schedule-title">
          <app-port-power-schedule
            [deviceId]="portManagementService.device.id"
            [port]="port"
            [readonly]="!canUpdate()"
            (scheduleOpen)="gotoPowerSchedule()"
          />
        </app-section-separator>
      }
    </ion-content>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class PortPowerManagementPage {
  protected readonly portManagementService = inject(PortManagementService);
  private readonly powerScheduleService = inject(PowerScheduleService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);
  private readonly goTo = injectGoTo();
  protected readonly mainPage = injectMainPage();
  private readonly powerSchedule = viewChild(PortPowerScheduleComponent);

  protected readonly poePowerManagementModeRadioOptions = PoePowerManagementModeEnum.members.map(toItem);
  protected readonly poePriorityRadioOptions = PoePriorityEnum.members.map(toItem);

  constructor() {
    // the schedule is saved together with the port, not when the user leaves its pages. `PortDetailsPage` also sets
    // this, but isn't created if the user opens this page by its URL.
    this.powerScheduleService.saveOnLeave = false;
  }

  protected get ethernetPort() {
    return this.portManagementService.getEthernetPort()!;
  }

  ionViewDidEnter() {
    this.powerSchedule()?.refresh();
  }

  protected gotoPowerSchedule() {
    this.goTo('power-schedule');
  }
}

function toItem<M extends PoePowerManagementModeEnum | PoePriorityEnum>(value: M) {
  return { value, id: String(value.id), label: value.getStr(), descriptiveLabel: value.getDescription() };
}
