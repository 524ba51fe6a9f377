import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import type { NetworkRadioBinding } from '@common/devices/network-radio-binding';
import { ApiSitePermission } from '@common/wire/access';
import { CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { TranslateService } from '@ngx-translate/core';
import { asyncScheduler, map, throttleTime } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

const SAVE_PERIOD_MS = 200;

/** Selects the wireless networks of the site that an access point broadcasts. */
@Component({
  selector: 'app-radio-assignment',
  imports: [PAGE_PARTS, CheckboxBlockComponent, FormsModule],
  template: `
    <header id="radio-assignment-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="radio-assignment-page-content">
      @let canEdit = canUpdate();
      @if (canEdit) {
        <app-warning-row iconType="alert" text="radio-management.change-warning" />
      }
      <p class="ion-padding-horizontal">{{ 'device-details.network-assignment.description' | translate }}</p>
      @if (!isCompatible()) {
        <app-warning-row
          text="device-details.network-assignment.selected-frequency-not-available-on-a-network-warning"
        />
      }
      @for (row of rows; track row.network.networkId) {
        <app-checkbox-block
          [label]="row.network.networkName"
          [checkboxOptions]="row.options"
          [readonly]="!canEdit"
          [(ngModel)]="row.network.isBoundToAP"
          (valueChange)="saving.change(device)"
        />
      }
    </ion-content>
  `,
})
export class RadioAssignmentPage {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);
  private readonly translateService = inject(TranslateService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  private readonly selectedDevice = inject(InventoryService).getCurrentDevice()!;
  protected readonly saving = reuseWhileSaving(
    `radio assignment of ${this.selectedDevice.id}`,
    () =>
      new SaveOnChange<InventoryDevice>(
        device => this.inventoryDatasource.update(device, { siteId: this.siteId }).pipe(map(() => undefined)),
        { rateLimit: throttleTime(SAVE_PERIOD_MS, asyncScheduler, { leading: true, trailing: true }) },
      ),
  );
  /** An editable copy of the device that the guard of the route has selected, or the copy that is still being saved. */
  protected readonly device = this.saving.value ?? copyToEdit(this.selectedDevice);
  protected readonly headerOptions = {
    headerTitleKey: 'radio-management.radio-assignment-title',
    backButtonDefaultHref: inject(InventoryNavigationService).getDeviceDetailsPath(this.device.id),
    hasAlertsButton: true,
  };
  protected readonly rows = this.device.config.wirelessNetworks.map(network => {
    const bands = network.availableRadioBands.map(band => this.translateService.instant(band.getStr()) as string);
    return {
      network,
      options: {
        isCheckboxAfterLabel: true,
        allowLines: true,
        additionalText: bands.join(', ') || 'device-details.radio.label-inactive',
      },
    };
  });

  /** Whether the device can broadcast each selected network on all of that network's bands. */
  protected isCompatible() {
    const { config } = this.device;
    const mapping = config.effectiveRadioBandMapping;
    if (!mapping) return true;
    // only a device with more bands than radios depends on the band mapping
    const canBroadcast = (network: NetworkRadioBinding) =>
      config.capabilities.has.radioBandMapping
        ? network.isRadioBandMappingCompatible(mapping)
        : network.availableRadioBands.every(band => config.getRadio(band));
    return this.rows.every(({ network }) => !network.isBoundToAP || canBroadcast(network));
  }
}
