import { Component, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { ApiSitePermission } from '@common/wire/access';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from './device-action-page-base';

const TEXTS = 'device-details.actions.switch-to-local-management';

/** Removes a device or a whole stack from the site and the cloud. The devices keep their configuration. */
@Component({
  selector: 'app-switch-to-local-management',
  imports: [PAGE_PARTS],
  styleUrl: './actions.scss',
  template: `
    <header id="switch-to-local-management-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="switch-to-local-management-page-content">
      @if (deviceStack) {
        <app-page-header iconClass="qv-site-connect" [title]="deviceStack.name" />
      }
      <p>
        {{
          'device-details.actions.switch-to-local-management.description' + (deviceStack ? '-stack' : '') | translate
        }}
      </p>
    </ion-content>
    @if (canSwitch()) {
      <footer>
        <app-button-square
          id="switch-to-local-management-button"
          type="primary"
          title="device-details.actions.switch-to-local-management.button-label"
          (buttonClick)="switch()"
        />
      </footer>
    }
  `,
})
export class SwitchToLocalManagementPage extends DeviceActionPageBase {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);

  protected readonly header = this.getHeader(`${TEXTS}.name`);

  protected canSwitch() {
    return this.permissionsService.has(
      this.deviceStack ? ApiSitePermission.DeviceStacksDeleteAll : ApiSitePermission.InventoryDeleteAll,
    );
  }

  protected async switch() {
    const { device, deviceStack } = this;
    const { id, name } = deviceStack ?? device;
    const message = {
      textTemplate: `${TEXTS}.popup.details`,
      replace: { deviceName: { text: name, isEntityName: true } },
    };
    if (!(await this.ask({ message, confirmKey: `${TEXTS}.button-label`, isFinal: true }))) return;
    const isDone = await this.submitAction({
      request: deviceStack
        ? this.deviceStackDatasource.switchToLocallyManaged(id)
        : this.inventoryDatasource.switchToLocallyManagedObservable(device),
      name,
      failure: `${TEXTS}.failed`,
      leave: this.goToInventory,
    });
    if (isDone) this.capabilitiesService.forceRefresh();
  }
}
