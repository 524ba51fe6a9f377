import { Component, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { ApiSitePermission } from '@common/wire/access';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from './device-action-page-base';

const TEXTS = 'device-details.actions.remove';

/** Removes a device from the site. */
@Component({
  selector: 'app-remove-device',
  imports: [PAGE_PARTS],
  styleUrl: './actions.scss',
  template: `
    <header id="remove-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="remove-page-content">
      <p>{{ 'device-details.actions.remove.description' | translate }}</p>
    </ion-content>
    @if (canRemove()) {
      <footer>
        <app-button-square
          id="remove-button"
          type="primary"
          title="device-details.actions.remove.button-label"
          (buttonClick)="remove()"
        />
      </footer>
    }
  `,
})
export class RemoveDevicePage extends DeviceActionPageBase {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);

  protected readonly header = this.getHeader(`${TEXTS}.name`);

  protected canRemove() {
    return this.permissionsService.has(ApiSitePermission.InventoryDeleteAll) && !this.device.hasGatewayRole;
  }

  protected async remove() {
    const { capabilities, name } = this.device;
    const isConfirmed = await this.ask({
      message: { textTemplate: `${TEXTS}.popup.details`, replace: { deviceName: { text: name, isEntityName: true } } },
      warningMessage: [
        `${TEXTS}.popup.details-factory-reset-warning`,
        ...(capabilities.has.switching ? [`${TEXTS}.popup.details-switch-additional-warning`] : []),
      ],
      confirmKey: `${TEXTS}.button-label`,
      isFinal: true,
    });
    if (!isConfirmed) return;
    const isDone = await this.submitAction({
      request: this.inventoryDatasource.delete(this.device),
      name,
      failure: `${TEXTS}.failed`,
      logText: 'Delete device failed',
      leave: this.goToInventory,
    });
    // removing a device can make room for another: reloads the capabilities, which say whether the site is full
    if (isDone) this.capabilitiesService.forceRefresh();
  }
}
