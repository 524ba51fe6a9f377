import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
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
      @if (stack) {
        <app-page-header iconClass="qv-site-connect" [title]="stack.name" />
      }
      <p>
        {{ 'device-details.actions.switch-to-local-management.description' + (stack ? '-stack' : '') | translate }}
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
  /** The stack, if the user has opened this page from the stack. On the page of a member, only that member is removed. */
  protected readonly stack =
    inject(ActivatedRoute).snapshot.paramMap.get('id') === this.deviceStack?.id ? this.deviceStack : undefined;

  protected canSwitch() {
    return this.permissionsService.has(
      this.stack ? ApiSitePermission.DeviceStacksDeleteAll : ApiSitePermission.InventoryDeleteAll,
    );
  }

  protected async switch() {
    const { device, stack } = this;
    const { id, name } = stack ?? device;
    const message = {
      textTemplate: `${TEXTS}.popup.details`,
      replace: { deviceName: { text: name, isEntityName: true } },
    };
    const isConfirmed = await this.ask({
      message,
      confirmKey: `${TEXTS}.button-label`,
      confirmId: 'switch-to-local-management',
      cancelId: 'button-cancel',
      isFinal: true,
    });
    if (!isConfirmed) return;
    const isDone = await this.submitAction({
      request: stack
        ? this.deviceStackDatasource.switchToLocallyManaged(id)
        : this.inventoryDatasource.switchToLocallyManagedObservable(device),
      name,
      failure: `${TEXTS}.failed`,
      leave: this.goToInventory,
    });
    if (isDone) this.capabilitiesService.forceRefresh();
  }
}
