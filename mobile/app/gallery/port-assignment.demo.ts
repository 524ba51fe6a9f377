import { Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { DevicePortMappings } from '@common/networks/device-port-mappings';
import { WiredNetwork } from '@common/networks/wired-network';
import { NetworkAssignmentPortViewComponent } from '@common/ports/faceplate/network-assignment-port-view.component';
import { PowerSchedulePortAssignmentViewComponent } from '@common/ports/faceplate/power-schedule-port-assignment-view.component';
import { WanNetworkAssignmentPortViewComponent } from '@common/ports/faceplate/wan-network-assignment-port-view.component';
import { PoeScheduleDeviceMapping } from '@common/ports/poe-schedule-device-mapping';
import { WanConfig } from '@common/wan/wan-config';
import { ApiDeviceModel } from '@common/wire/devices';

import { demoDevice } from './faceplate-devices';

/** The components that select ports on a faceplate. */
@Component({
  selector: 'app-port-assignment-demo',
  imports: [
    NetworkAssignmentPortViewComponent,
    PowerSchedulePortAssignmentViewComponent,
    ReactiveFormsModule,
    WanNetworkAssignmentPortViewComponent,
  ],
  host: { style: 'display: block' },
  template: `
    <p class="description-grayed">A wired network</p>
    <lib-network-assignment-port-view [devices]="devices" [wiredNetwork]="network" [formControl]="mappings" />
    <p class="description-grayed">The same, read-only</p>
    <lib-network-assignment-port-view
      [devices]="devices"
      [wiredNetwork]="network"
      [formControl]="mappings"
      [readonly]="true"
    />
    <p class="description-grayed">The power schedule</p>
    <lib-power-schedule-port-assignment-view [devices]="devices" [formControl]="poeMappings" />
    <p class="description-grayed">The same, read-only</p>
    <lib-power-schedule-port-assignment-view [devices]="devices" [formControl]="poeMappings" [readonly]="true" />
    <p class="description-grayed">A link to the internet</p>
    <lib-wan-network-assignment-port-view [device]="gateway" [wan]="wan" [formControl]="assignment" />
  `,
})
export default class PortAssignmentDemo {
  protected readonly devices = [demoDevice(ApiDeviceModel.TM24P)];
  protected readonly gateway = demoDevice(ApiDeviceModel.VG5);
  protected readonly network = new WiredNetwork({
    id: 'guests',
    isEnabled: true,
    vlanId: 20,
    wiredNetworkName: 'Guests',
  });
  protected readonly wan = new WanConfig({ id: 'new' });
  protected readonly assignment = new FormControl({ portNumber: 2, vlanTagged: false });
  protected readonly mappings = new FormControl(
    this.devices.map(
      ({ id, config }) =>
        new DevicePortMappings({
          deviceId: id,
          portMappings: config.ethernetPorts.map(({ portNumber, isUplink, trunkNumber }, index) => ({
            portNumber,
            isUplink,
            memberOfTrunkNumber: trunkNumber,
            mapping: isUplink || trunkNumber ? 'forbidden' : ['untagged', 'tagged', 'absent'][index % 3],
          })),
        }),
    ),
  );
  protected readonly poeMappings = new FormControl(
    this.devices.map(
      ({ id, config }) =>
        new PoeScheduleDeviceMapping({
          deviceId: id,
          poeSchedulePortMappings: config.ethernetPorts.map(({ portNumber, isPoeSupported, isUplink }, index) => ({
            portNumber,
            isUplink,
            isPoeScheduleAllowed: isPoeSupported,
            usePoeSchedule: index % 2 > 0,
          })),
        }),
    ),
  );
}
