import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { DeviceStackRoleEnum } from '@common/devices/device-stack-role-enum';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from '../actions/device-action-page-base';

const TEXTS = 'device-stack-management.actions.remove-device';
const NON_REMOVABLE_ROLES: (DeviceStackRoleEnum | undefined)[] = [
  DeviceStackRoleEnum.CONDUCTOR,
  DeviceStackRoleEnum.BACKUP,
];

/** Removes a switch from a stack. The conductor and the backup can't be removed. */
@Component({
  selector: 'app-remove-stack-member',
  imports: [PAGE_PARTS, FormsModule, RadioGroupBlockComponent],
  styleUrl: '../actions/actions.scss',
  template: `
    <header id="remove-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="remove-page-content">
      @if (choices.length) {
        <app-page-header
          iconClass="qv-remove-device-stack"
          [title]="'device-stack-management.actions.remove-device.header' | translate: { deviceName: selectedName }"
        />
      }
      @if (choices.length > 1) {
        <app-radio-group-block [radioItems]="choices" [(ngModel)]="selectedId" />
      }
      <p>{{ 'device-stack-management.actions.remove-device.description' | translate }}</p>
    </ion-content>
    @if (canRemove()) {
      <footer>
        <app-button-square
          id="remove-button"
          type="primary"
          title="device-stack-management.actions.remove-device.button-label"
          (buttonClick)="remove()"
        />
      </footer>
    }
  `,
})
export class RemoveStackMemberPage extends DeviceActionPageBase {
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly capabilitiesService = inject(CapabilitiesService);

  protected readonly header = this.getHeader(`${TEXTS}.title`);
  protected readonly choices = (this.deviceStack?.memberList ?? [])
    .filter(({ role }) => !NON_REMOVABLE_ROLES.includes(role))
    .map(({ deviceId }) => ({
      id: deviceId,
      value: deviceId,
      label: this.inventoryFormatterService.getMemberRoleName(this.deviceStack?.id, deviceId),
    }));
  protected selectedId = this.choices[0]?.id;

  protected get selectedName() {
    return this.choices.find(({ id }) => id === this.selectedId)?.label ?? '';
  }

  protected canRemove() {
    return !!this.selectedId && this.permissionsService.has(ApiSitePermission.DeviceStacksMembersDeleteAll);
  }

  protected async remove() {
    const { selectedId, selectedName } = this;
    const { id } = this.deviceStack!;
    const message = {
      textTemplate: `${TEXTS}.popup.details`,
      replace: { deviceName: { text: selectedName, isEntityName: true } },
    };
    const isConfirmed = await this.ask({
      title: `${TEXTS}.popup.title`,
      message,
      confirmKey: `${TEXTS}.button-label`,
      confirmId: 'device-stack-remove-confirm',
      cancelId: 'device-stack-remove-cancel',
    });
    if (!isConfirmed) return;
    const isDone = await this.submitAction({
      request: this.deviceStackDatasource.deleteMember(id, selectedId),
      name: selectedName,
      failure: `${TEXTS}.failed`,
      logText: 'Delete stack member failed',
      backTo: `${this.detailsPath}/device-stack-management`,
    });
    if (isDone) this.capabilitiesService.forceRefresh();
  }
}
