import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { compareComparableNullsLast, naturalCompare } from '@common/core/comparators';
import type { CombinedInventory, DeviceOrStack } from '@common/devices/combined-inventory';
import { CombinedInventoryDatasource } from '@common/devices/combined-inventory.datasource';
import { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { PowerSchedulePortAssignmentViewComponent } from '@common/ports/faceplate/power-schedule-port-assignment-view.component';
import { ApiSitePermission } from '@common/wire/access';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectMainPage } from '@mobile/site/main-page';
import { POWER_SCHEDULE_EDITOR } from '@mobile/site/port-editors';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Selects the ports that follow the power schedule, for one switch or stack at a time. */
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
      @if (entities) {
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
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class PowerSchedulePortAssignmentPage {
  private readonly combinedInventoryDatasource = inject(CombinedInventoryDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.PoeScheduleUpdateAll);
  protected readonly powerScheduleService = inject(PowerScheduleService);
  protected readonly mainPage = injectMainPage(() => this.powerScheduleService.draft);

  protected switches: InventoryDevice[] = [];
  protected entities?: DeviceOrStack[];
  protected selected?: DeviceOrStack;
  private devicesById = new Map<string, InventoryDevice[]>();
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.combinedInventoryDatasource.getOnceRecent(),
    inventory => this.show(inventory),
  );

  /** Returns the same array each time, so that the faceplates aren't redrawn. */
  protected getDevices({ id }: DeviceOrStack) {
    return this.devicesById.get(id) ?? [];
  }

  private show(inventory: CombinedInventory) {
    this.switches = inventory.getSortedDeviceEntities().filter(({ capabilities }) => capabilities.has.switching);
    this.entities = [
      ...this.switches
        .filter(({ config, isKnown }) => isKnown && config.isPoeSupported && !config.deviceStackId)
        .sort(compareNames),
      ...inventory.stacks.toSorted(compareNames),
    ];
    this.selected = this.entities.at(0);
    this.devicesById = new Map(this.entities.map(entity => [entity.id, this.findDevices(entity)]));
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
