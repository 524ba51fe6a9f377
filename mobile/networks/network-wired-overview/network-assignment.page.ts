import { Component, inject } from '@angular/core';
import { compareComparableNullsLast } from '@common/core/comparators';
import type { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { NetworkAssignmentPortViewComponent } from '@common/ports/faceplate/network-assignment-port-view.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WiredNetworkService } from '@mobile/site/wired-network.service';
import { forkJoin } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkPartPageBase } from '../network-part-page-base';

/** Assigns a wired network to the ports of the site. Changes go into the copy that the editor saves. */
@Component({
  selector: 'app-network-assignment',
  imports: [PAGE_PARTS, NetworkAssignmentPortViewComponent],
  providers: [WIRED_NETWORK_EDITOR],
  styleUrl: '../network-editor.scss',
  template: `
    <header id="network-assignment-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="network-assignment-page-content">
      <p>{{ 'network-assignment.assignment.title' | translate }}</p>
      @for (entity of deviceEntities; track entity.id) {
        @let isOpen = entity === selectedDeviceEntity;
        <button
          type="button"
          class="link-row text-bold"
          [disabled]="devices.length < 2"
          [attr.aria-expanded]="isOpen"
          (click)="onDeviceSelect(entity)"
        >
          <i aria-hidden="true" [class]="entity.getIcon()"></i>
          <div>{{ entity.name }}</div>
          @if (devices.length > 1) {
            <i aria-hidden="true" [class]="isOpen ? 'qv-carat-up' : 'qv-carat-down'"></i>
          }
        </button>
        @if (isOpen) {
          <lib-network-assignment-port-view
            [class.underlined]="!$last"
            [devices]="selectedDevices"
            [wiredNetwork]="service.network"
            [readonly]="readonly"
          />
        }
      }
      @if (isPending) {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class NetworkAssignmentPage extends NetworkPartPageBase {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  protected readonly service = inject(WiredNetworkService);

  protected readonly headerOptions = this.service.getSubPageHeader('network-assignment.title');
  /** All devices with the capability `switching`, including the members of stacks. */
  devices: InventoryDevice[] = [];
  deviceEntities: (InventoryDevice | DeviceStack)[] = [];
  selectedDeviceEntity?: InventoryDevice | DeviceStack;
  selectedDevices: InventoryDevice[] = [];
  protected isPending = true;
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => forkJoin([this.inventoryDatasource.getOnce(), this.deviceStackDatasource.getOnce()]),
    ([inventory, { deviceStackList }]) => {
      this.devices = inventory.getSortedEntities().filter(device => device.capabilities.has.switching);
      this.deviceEntities = [...this.devices.filter(({ config }) => !config.deviceStackId), ...deviceStackList];
      if (this.deviceEntities.length) this.onDeviceSelect(this.deviceEntities[0]);
      this.isPending = false;
    },
  );

  onDeviceSelect(entity: InventoryDevice | DeviceStack) {
    this.selectedDeviceEntity = entity;
    const members = this.devices.filter(({ config }) => config.deviceStackId === entity.id);
    this.selectedDevices = members.length
      ? members.sort((a, b) => compareComparableNullsLast(a.deviceStackRole, b.deviceStackRole))
      : this.devices.filter(device => device === entity);
  }
}
