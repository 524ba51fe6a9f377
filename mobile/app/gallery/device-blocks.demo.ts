import { Component } from '@angular/core';
import { DeviceTopologyComponent } from '@common/devices/device-topology.component';
import { DeviceReply } from '@common/devices/inventory-device';
import { ApiAlertType } from '@common/wire/health';
import { ApiDeviceModel } from '@common/wire/devices';
import { DeviceDescriptionComponent } from '@mobile/devices/device-description.component';
import { DevicePoeSummaryComponent } from '@mobile/devices/device-poe-summary.component';
import { PortMirroringActivatedComponent } from '@mobile/devices/port-mirroring-activated.component';

import { demoDevice } from './faceplate-devices';

const FACTS: DeviceReply = {
  macAddress: 'd2:4e:20:e1:f2:aa',
  serialNumber: 'V4LTXL652',
  sku: 'EU',
  deviceSoftwareVersion: '3.3.2',
  health: 'good',
};
const POWER: DeviceReply = { poePseNominalPowerInWatts: 320, poePseConsumedPowerInMilliWatts: 41_300 };
const withAlert = (type?: ApiAlertType) =>
  demoDevice(ApiDeviceModel.WN24P, { ...POWER, activeAlerts: type && [{ id: type, type, severity: 'major' }] });

@Component({
  selector: 'app-device-blocks-demo',
  imports: [
    DeviceDescriptionComponent,
    DevicePoeSummaryComponent,
    DeviceTopologyComponent,
    PortMirroringActivatedComponent,
  ],
  template: `
    @for (device of devices; track device) {
      <app-device-description [device]="device" />
      <lib-device-topology [deviceEntity]="device" />
    }
    @for (device of powered; track device) {
      <p><app-device-poe-summary [device]="device" /></p>
    }
    <app-port-mirroring-activated />
  `,
})
export default class DeviceBlocksDemo {
  protected readonly devices = [
    demoDevice(ApiDeviceModel.VA64X, FACTS),
    demoDevice(ApiDeviceModel.VG5, { ...FACTS, deviceRole: 'gateway', health: 'fair', operationalState: 'updating' }),
    demoDevice(ApiDeviceModel.WN48P, { ...FACTS, deviceStackRole: 'conductor', health: 'poor', status: 'down' }),
  ];
  protected readonly powered = [
    withAlert(),
    withAlert(ApiAlertType.PoePsePortDenied),
    withAlert(ApiAlertType.PoePseFault),
  ];
}
