import { Component, inject, Injectable } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { DeviceConnectivityIpManagementForm } from '@common/devices/device-connectivity-ip-management-form';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { ApiSitePermission } from '@common/wire/access';
import { IpAddressAssignmentComponent } from '@mobile/blocks/ip-address-assignment/ip-address-assignment.component';
import { injectPermission } from '@mobile/site/inject-permission';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from '../actions/device-action-page-base';

@Injectable()
class LanParametersEditionService extends PageFormEditionService<DeviceConnectivityIpManagementForm> {}

/** Selects how a device gets its own IP address in the LAN. */
@Component({
  selector: 'app-lan-parameters',
  imports: [PAGE_PARTS, IpAddressAssignmentComponent, ReactiveFormsModule],
  providers: [DependenciesService, EditionStateService, LanParametersEditionService],
  template: `
    <header id="lan-parameters-page-header">
      <app-header
        [headerOptions]="header"
        [editionStatus]="edition.editionStatus()"
        (applyChanges)="edition.onFormSubmit()"
      />
    </header>
    <ion-content id="lan-parameters-page-content">
      <form [formGroup]="edition.formGroup">
        <app-ip-address-assignment
          [editForm]="edition.formEditable.ipAddressAssignmentForm"
          [ipProperties]="device.statusInfo.ipProperties"
          [readonly]="!canUpdate()"
        />
      </form>
    </ion-content>
  `,
})
export class LanParametersPage extends DeviceActionPageBase {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  protected readonly edition = inject(LanParametersEditionService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);

  protected readonly header = this.getHeader('device-details.advanced-lan.title');

  constructor() {
    super();
    const form = new DeviceConnectivityIpManagementForm(
      inject(DependenciesService),
      this.device,
      this.inventoryService.deviceList,
    );
    this.edition.init(form).saveChanges = device => void this.save(device as InventoryDevice);
  }

  private save(device: InventoryDevice) {
    return this.submitAction({
      request: this.edition.handleUpdate(this.inventoryDatasource.typedUpdate(device)),
      name: this.device.name,
      failure: 'device-details.not-saved',
      backTo: this.detailsPath,
    });
  }
}
