import { Component } from '@angular/core';
import { IgnoredPotentialDevice } from '@common/onboarding/ignored-potential-device';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { PotentialDeviceStack } from '@common/onboarding/potential-device-stack';
import { ApiDeviceIgnoredReason, ApiDeviceModel, ApiDeviceType } from '@common/wire/devices';
import { AddedDevicesComponent } from '@mobile/onboarding/blocks/added-devices.component';
import { DetectedDeviceListComponent } from '@mobile/onboarding/blocks/detected-device-list.component';
import { SearchStatusComponent } from '@mobile/onboarding/blocks/search-status.component';

const SWITCH = { deviceModel: ApiDeviceModel.WN24P, deviceType: ApiDeviceType.Switch, linkType: 'wired' };
const POINT = { deviceModel: ApiDeviceModel.VA64E, deviceType: ApiDeviceType.AccessPoint, linkType: 'wired' };

@Component({
  selector: 'app-found-devices-demo',
  imports: [AddedDevicesComponent, DetectedDeviceListComponent, SearchStatusComponent],
  template: `
    <app-detected-device-list [devices]="devices" />
    <app-search-status [isSearching]="true" message="Review devices in error to continue." />
    <app-added-devices [addedDevices]="devices" />
    <app-added-devices />
  `,
})
export default class FoundDevicesDemo {
  protected readonly devices = [
    ...IgnoredPotentialDevice.from(
      { ...POINT, id: '1', serialNumber: 'V4LTXL6521' },
      ApiDeviceIgnoredReason.DeviceAlreadyInASite,
    ),
    new PotentialDevice({ ...POINT, id: '2', serialNumber: 'V4LTXL6522' }),
    new PotentialDeviceStack({
      availableDeviceStackId: '3',
      devices: [
        { ...SWITCH, id: '4', serialNumber: 'V4LTXL6523', deviceStackRole: 'conductor' },
        { ...SWITCH, id: '5', serialNumber: 'V4LTXL6524', deviceStackRole: 'member' },
      ],
    }),
  ];
}
