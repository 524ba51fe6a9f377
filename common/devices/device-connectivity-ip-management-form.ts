import { FormGroup } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import type { IpSubnet } from '@common/core/ip-subnet';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import { IpAddressAssignmentForm, IpAddressAssignmentFormGroup } from '@common/wan/ip-address-assignment-form';
import { ConnectivityWarningEnum, IpAssignmentErrorEnum } from '@common/wan/ip-assignment-errors';
import { IpAssignmentSchemeEnum } from '@common/wan/ip-assignment-scheme-enum';
import type { Observable } from 'rxjs';

import type { InventoryDevice } from './inventory-device';
import { InventoryDeviceEntry } from './inventory-device-entry';

type Device = InventoryDevice | InventoryDeviceEntry;

/** Edits how a device gets its IP address in the site's network. */
export class DeviceConnectivityIpManagementForm extends FormModelBase<
  FormGroup<{ ipAddressAssignmentFormGroup: IpAddressAssignmentFormGroup }>,
  Device
> {
  readonly ipAddressAssignmentForm: IpAddressAssignmentForm;

  constructor(
    dependenciesService: DependenciesService,
    private device: Device,
    devices: readonly Device[],
  ) {
    super('deviceConnectivityIpManagement', dependenciesService);
    const hasWireless = !!device.config.capabilities.has.wireless;
    this.ipAddressAssignmentForm = new IpAddressAssignmentForm(dependenciesService, {
      ipAddressAssignment: device.config.ipAddressAssignment,
      isNew: false,
      ipAssignmentSchemeItems: this.formUtils.toFormItemsDef(this.getSchemes()),
      getExcludedIpAddressScopes: () => ({
        ipAddresses: devices
          .map(({ config }) => config.ipAddressAssignment.staticIpConfig.ipAddress)
          .filter((ipAddress): ipAddress is IpSubnet => !!ipAddress?.isValid()),
        scopeType: 'ipAddress',
      }),
      formErrorKeys: {
        [IpAssignmentErrorEnum.INVALID_SCOPE_ALREADY_IN_USE]: 'device-details.advanced-lan.device-scope-already-in-use',
      },
      warningKeys: {
        [ConnectivityWarningEnum.CONNECTIVITY_CHANGED]: hasWireless ? 'device-details.advanced-lan.change-warning' : '',
      },
    });
  }

  override get entityName() {
    return this.device.getName();
  }

  createFormGroup() {
    const group = this.ipAddressAssignmentForm.createFormGroup();
    // the DNS settings for DHCP and the PPPoE settings only apply to a WAN
    group.controls.dhcpConfigFormGroup?.disable();
    group.controls.pppoeConfigFormGroup?.disable();
    return new FormGroup({ ipAddressAssignmentFormGroup: group });
  }

  getDefaultFormData() {
    return { ipAddressAssignmentFormGroup: this.ipAddressAssignmentForm.getDefaultFormData() };
  }

  getDataToSave(device = copyToEdit(this.device)) {
    this.ipAddressAssignmentForm.getDataToSave(device.config.ipAddressAssignment);
    return device;
  }

  override refreshData(device: Device) {
    this.device = device;
    this.ipAddressAssignmentForm.refreshData(device.config.ipAddressAssignment);
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    this.ipAddressAssignmentForm.addCustomFormSubscriptions(list);
  }

  private getSchemes() {
    if (this.capabilities.isGatewayConfigurationSupported) return [IpAssignmentSchemeEnum.PPPOE];
    if (this.device instanceof InventoryDeviceEntry) return [IpAssignmentSchemeEnum.STATIC];
    return [IpAssignmentSchemeEnum.DHCP, IpAssignmentSchemeEnum.STATIC];
  }
}
