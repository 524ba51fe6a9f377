import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ScopeOptions } from '@common/backend/rest.datasource';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from './device-action-page-base';

const ALL_DEVICES = 'all';
const TEXTS = 'device-details.actions.restart';

/** Restarts a device, a member of a stack, or the whole stack. */
@Component({
  selector: 'app-restart',
  imports: [PAGE_PARTS, FormsModule, RadioGroupBlockComponent],
  styleUrl: './actions.scss',
  template: `
    <header id="restart-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="restart-page-content">
      <app-page-header iconClass="qv-restart" [title]="headerTitle" />
      @if (choices.length > 1) {
        <app-radio-group-block
          label="device-details.actions.restart.name"
          [radioItems]="choices"
          [(ngModel)]="selectedItem"
        />
      }
      @for (paragraph of getDescription(); track $index) {
        <p>{{ paragraph }}</p>
      }
    </ion-content>
    @if (canRestart()) {
      <footer>
        <app-button-square
          id="restart-button"
          type="primary"
          title="device-details.actions.restart.button-label"
          (buttonClick)="restart()"
        />
      </footer>
    }
  `,
})
export class RestartPage extends DeviceActionPageBase {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly pluralService = inject(PluralService);
  private readonly translateService = inject(TranslateService);

  private readonly members = this.deviceStack?.deviceStackMembers.getOnlineMembers() ?? [];
  protected readonly header = this.getHeader(`${TEXTS}.name`);
  protected readonly choices = this.getChoices();
  protected selectedItem = this.choices[0]?.value;

  protected getDescription() {
    return [
      selectPlural(
        this.pluralService.createPluralMapping(`${TEXTS}.description-mobile`),
        this.areAllChosen ? this.members.length : 1,
      ) ?? [],
    ].flat();
  }

  /** A getter, because the language can change while the page is open. */
  protected get headerTitle(): string {
    return this.translateService.instant(`${TEXTS}.popup.sub-title`, {
      deviceName: this.members.length > 1 ? this.deviceStack!.name : (this.choices[0]?.label ?? this.device.name),
    });
  }

  protected canRestart() {
    return this.permissionsService.has(
      this.areAllChosen ? ApiSitePermission.DeviceStacksExecuteRebootAll : ApiSitePermission.InventoryExecuteReboot,
    );
  }

  protected async restart() {
    const devices = this.getChosenDevices();
    const details = this.pluralService.createPluralMapping(`${TEXTS}.popup.details`);
    if (!(await this.ask({ message: selectPlural(details, devices.length), confirmKey: `${TEXTS}.button-label` })))
      return;
    const uptimes = new Map(devices.map(({ id, statusInfo }) => [id, statusInfo.duration]));
    const isRestarting = ({ id, statusInfo }: InventoryDevice) =>
      uptimes.has(id) && (!statusInfo.isActive || statusInfo.duration.compareTo(uptimes.get(id)) < 0);
    // after a lost response, checks whether the restart has begun: a device is then offline, or its uptime is shorter
    // than before
    const checkRestart = (scope: ScopeOptions) =>
      this.inventoryDatasource
        .getOnce(scope)
        .pipe(filter(inventory => inventory.getSortedEntities().some(isRestarting)));
    await this.submitAction({
      request: this.areAllChosen
        ? this.deviceStackDatasource.rebootStack(this.deviceStack!.id, checkRestart)
        : this.inventoryDatasource.reboot(devices[0].id, checkRestart),
      name: this.areAllChosen ? this.deviceStack!.name : devices[0].name,
      failure: `${TEXTS}.failed`,
      leave: this.goToInventory,
    });
  }

  private get areAllChosen() {
    return this.selectedItem === ALL_DEVICES;
  }

  private getChosenDevices() {
    if (this.areAllChosen) return this.members.map(({ device }) => device);
    return [this.members.find(({ deviceId }) => deviceId === this.selectedItem)?.device ?? this.device];
  }

  private getChoices(): RadioItem<string>[] {
    const members = this.members.map(({ deviceId, role }) => ({
      id: role?.getId() ?? deviceId,
      value: deviceId,
      label: this.inventoryFormatterService.getMemberRoleName(this.deviceStack?.id, deviceId),
    }));
    return members.length > 1
      ? [{ id: ALL_DEVICES, value: ALL_DEVICES, label: 'device-stack.all-devices' }, ...members]
      : members;
  }
}
