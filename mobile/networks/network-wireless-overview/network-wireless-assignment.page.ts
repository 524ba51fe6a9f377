import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { BoundAccessPoint } from '@common/networks/bound-access-point';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkPartPageBase } from '../network-part-page-base';

/** Selects the access points that broadcast a wireless network. Changes go into the copy that the editor saves. */
@Component({
  selector: 'app-network-wireless-assignment',
  imports: [PAGE_PARTS, FormsModule, ToggleBlockComponent],
  providers: [WIRELESS_NETWORK_EDITOR],
  styleUrl: '../network-editor.scss',
  template: `
    <header id="network-wireless-assignment-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="network-wireless-assignment-page-content">
      @if (!network.isBroadcastOnAllBoundApsOnAllBands) {
        <app-warning-row text="device-details.radio.access-points-specific-radio-config-warning" />
      }
      <p>{{ 'network-wireless-assignment.description' | translate }}</p>
      @if (accessPointList.length) {
        <app-toggle-block
          icon="qv-devices-wireless"
          label="network-assignment.select-all-devices"
          [readonly]="readonly"
          [checked]="allChecked"
          (change)="allApToggleChange($event)"
        />
      }
      @for (accessPoint of accessPointList; track accessPoint.deviceId) {
        <app-toggle-block
          [icon]="accessPoint.deviceModel.getIcon()"
          [label]="accessPoint.deviceName ?? ''"
          [additionalText]="getBands(accessPoint)"
          [readonly]="readonly"
          [checked]="accessPoint.isBoundToNetwork"
          (change)="bind(accessPoint, $event)"
        />
      }
    </ion-content>
  `,
})
export class NetworkWirelessAssignmentPage extends NetworkPartPageBase {
  private readonly translateService = inject(TranslateService);
  private readonly service = inject(WirelessNetworkService);

  protected readonly headerOptions = this.service.getSubPageHeader('network-wireless-assignment.title');
  protected readonly network = this.service.network;
  accessPointList = this.network.boundAccessPoints;

  constructor() {
    super();
    const logger = inject(Logger);
    if (this.accessPointList.length) return;
    // a new network has no list yet: by default, all access points broadcast it
    inject(InventoryDatasource)
      .getOncePolled()
      .subscribe({
        next: inventory => {
          const accessPoints = inventory.getSortedEntities().filter(device => device.capabilities.has.wireless);
          this.accessPointList = accessPoints.map(device => BoundAccessPoint.fromDevice(device));
        },
        error: (error: unknown) => logger.error(describeError(error)),
      });
  }

  get allChecked() {
    return this.accessPointList.every(({ isBoundToNetwork }) => isBoundToNetwork);
  }

  protected allApToggleChange(isBound: boolean) {
    for (const accessPoint of this.accessPointList) this.bind(accessPoint, isBound);
  }

  protected bind(accessPoint: BoundAccessPoint, isBound: boolean) {
    accessPoint.isBoundToNetwork = isBound;
    this.network.boundAccessPoints = this.accessPointList;
  }

  protected getBands({ availableRadioBands }: BoundAccessPoint) {
    if (!availableRadioBands.length) return 'device-details.radio.label-inactive';
    return availableRadioBands.map((band): string => this.translateService.instant(band.getStr())).join(', ');
  }
}
