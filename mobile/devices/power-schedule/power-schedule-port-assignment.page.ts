import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { compareComparableNullsLast, naturalCompare } from '@common/core/comparators';
import type { DeviceOrStack } from '@common/devices/combined-inventory';
import { DeviceStack } from '@common/devices/device-stack';
import { PowerSchedulePortAssignmentViewComponent } from '@common/ports/faceplate/power-schedule-port-assignment-view.component';
import { ApiSitePermission } from '@common/wire/access';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryService } from '@mobile/site/inventory.service';
import { injectMainPage } from '@mobile/site/main-page';
import { POWER_SCHEDULE_EDITOR } from '@mobile/site/port-editors';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Which ports follow the power schedule, one switch or stack at a time. */
@Component({
  selector: 'app-power-schedule-port-assignment',
  imports: [PAGE_PARTS, FormsModule, PowerSchedulePortAssignmentViewComponent],
  providers: [POWER_SCHEDULE_EDITOR],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'power-schedule.port-assignment.page-title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
      />
    </header>
    <ion-content>
      <app-section-separator text="power-schedule.port-assignment.section-title">
        @for (entity of entities; track entity.id) {
          @let isSelected = entity === selected;
          <button
            type="button"
            class="link-row text-bold"
            [disabled]="switches.length < 2"
            [attr.aria-expanded]="isSelected"
            (click)="selected = entity"
          >
            <i aria-hidden="true" [class]="entity.getIcon()"></i>
            <div>{{ entity.name }}</div>
            @if (switches.length > 1) {
              <i aria-hidden="true" [class]="isSelected ? 'qv-carat-up' : 'qv-carat-down'"></i>
            }
          </button>
          @if (isSelected) {
            <lib-power-schedule-port-assignment-view
              class="ion-padding-bottom"
              [devices]="getDevices(entity)"
              [readonly]="!canUpdate()"
              [ngModel]="powerScheduleService.draft?.poeScheduleDeviceMappings"
            />
          }
        }
      </app-section-separator>
    </ion-content>
  `,
})
export class PowerSchedulePortAssignmentPage {
  private readonly inventoryService = inject(InventoryService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.PoeScheduleUpdateAll);
  protected readonly powerScheduleService = inject(PowerScheduleService);
  protected readonly mainPage = injectMainPage(() => this.powerScheduleService.draft);

  protected readonly switches = (this.inventoryService.getDeviceContainer()?.getSortedEntities() ?? []).filter(
    ({ capabilities }) => capabilities.has.switching,
  );
  protected readonly entities: readonly DeviceOrStack[] = [
    ...this.switches
      .filter(({ config, isKnown }) => isKnown && config.isPoeSupported && !config.deviceStackId)
      .sort(compareNames),
    ...(this.inventoryService.getDeviceStackContainer()?.deviceStackList ?? []).toSorted(compareNames),
  ];
  protected selected = this.entities.at(0);
  private readonly devicesById = new Map(this.entities.map(entity => [entity.id, this.findDevices(entity)]));

  /** The same list each time, so that the faceplates stay as they are. */
  protected getDevices({ id }: DeviceOrStack) {
    return this.devicesById.get(id) ?? [];
  }

  private findDevices(entity: DeviceOrStack) {
    if (!(entity instanceof DeviceStack)) return [entity];
    return this.switches
      .filter(({ config }) => config.deviceStackId === entity.id)
      .toSorted((a, b) => compareComparableNullsLast(a.deviceStackRole, b.deviceStackRole));
  }
}

function compareNames(a: DeviceOrStack, b: DeviceOrStack) {
  return naturalCompare(a.name, b.name);
}
