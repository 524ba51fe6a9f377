import { Component, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { ApiSitePermission } from '@common/wire/access';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from '../actions/device-action-page-base';

const TEXTS = 'device-stack-details.actions.remove-stack';

/** Dissolves a stack. Its switches stay on the site. */
@Component({
  selector: 'app-unstack',
  imports: [PAGE_PARTS],
  styleUrl: '../actions/actions.scss',
  template: `
    <header id="remove-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="remove-page-content">
      <app-page-header
        iconClass="qv-unstack"
        [title]="'device-stack-details.actions.remove-stack.header' | translate: { stackName: deviceStack?.name }"
      />
      <p>{{ 'device-stack-details.actions.remove-stack.description' | translate }}</p>
    </ion-content>
    @if (canUnstack()) {
      <footer>
        <app-button-square
          id="remove-button"
          type="primary"
          title="device-stack-details.actions.remove-stack.button-label"
          (buttonClick)="unstack()"
        />
      </footer>
    }
  `,
})
export class UnstackPage extends DeviceActionPageBase {
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);

  protected readonly header = this.getHeader(`${TEXTS}.name`);

  protected canUnstack() {
    return !!this.deviceStack && this.permissionsService.has(ApiSitePermission.DeviceStacksDeleteAll);
  }

  protected async unstack() {
    const { name } = this.deviceStack!;
    const message = {
      textTemplate: `${TEXTS}.popup.details`,
      replace: { stackName: { text: name, isEntityName: true } },
    };
    const isConfirmed = await this.ask({
      message,
      confirmKey: `${TEXTS}.button-label`,
      confirmId: 'device-stack-remove-confirm',
      cancelId: 'device-stack-remove-cancel',
    });
    if (!isConfirmed) return;
    const isDone = await this.submitAction({
      request: this.deviceStackDatasource.delete(this.deviceStack),
      name,
      failure: `${TEXTS}.failed`,
      logText: 'Delete stack failed',
      leave: this.goToInventory,
    });
    if (isDone) this.capabilitiesService.forceRefresh();
  }
}
