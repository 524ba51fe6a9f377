import { Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { PortMapping } from '@common/networks/device-port-mappings';
import { WiredNetwork } from '@common/networks/wired-network';
import { EthernetPortVisual } from '@common/ports/faceplate/ethernet-port-visual';
import { EthernetPortsPanelComponent } from '@common/ports/faceplate/ethernet-ports-panel.component';
import { EthernetPortsViewComponent } from '@common/ports/faceplate/ethernet-ports-view.component';
import { PoeSchedulePortMapping } from '@common/ports/poe-schedule-device-mapping';
import { WanConfig } from '@common/wan/wan-config';
import { ApiDeviceModel } from '@common/wire/devices';

import { demoDevice } from './faceplate-devices';

/** All modes of the faceplate, including read-only. */
@Component({
  selector: 'app-faceplate-modes-demo',
  imports: [EthernetPortsPanelComponent, EthernetPortsViewComponent, ReactiveFormsModule],
  host: { style: 'display: block' },
  template: `
    <p class="description-grayed">Status</p>
    <lib-ethernet-ports-view [device]="device" [sfpHelpAutoconfiguredLinkTemplates]="{ autoConfiguredLink: link }" />
    <ng-template #link><span class="link-text">Lobby</span></ng-template>
    <p class="description-grayed">Networks</p>
    <lib-ethernet-ports-view [device]="device" [portVisual]="visual.NETWORK" [wiredNetwork]="network" />
    <p class="description-grayed">Aggregation</p>
    <lib-ethernet-ports-view [device]="device" [portVisual]="visual.LINK_AGG" />
    <p class="description-grayed">Members of link aggregation 3</p>
    <lib-ethernet-ports-panel
      [device]="device"
      [portVisual]="visual.LINK_AGG_EDIT"
      [trunkNumber]="3"
      [formControl]="members"
    />
    <p class="description-grayed">Members of link aggregation 1</p>
    <lib-ethernet-ports-panel [device]="device" [portVisual]="visual.LINK_AGG_EDIT" [trunkNumber]="1" />
    <p class="description-grayed">Cable test</p>
    <lib-ethernet-ports-panel [device]="device" [portVisual]="visual.CABLE_TEST" [initialPortNumber]="-1" />
    <p class="description-grayed">Port mirroring</p>
    <lib-ethernet-ports-panel
      [device]="device"
      [portVisual]="visual.PORT_MIRRORING_EDIT"
      [mirrorDestinationPortNumber]="4"
      [mirroredPortNumbers]="[1, 2, 7]"
    />
    <p class="description-grayed">Network assignment</p>
    <lib-ethernet-ports-panel
      [device]="device"
      [portVisual]="visual.NETWORK_ASSIGNMENT"
      [wiredNetwork]="network"
      [networkAssignmentPortMapping]="portMappings"
    />
    <p class="description-grayed">Power schedule</p>
    <lib-ethernet-ports-panel
      [device]="device"
      [portVisual]="visual.POWER_SCHEDULE_PORT_ASSIGNMENT"
      [poeSchedulePortMappings]="poeMappings"
    />
    <p class="description-grayed">WAN assignment</p>
    <lib-ethernet-ports-panel
      [device]="gateway"
      [portVisual]="visual.WAN_NETWORK_ASSIGNMENT"
      [wan]="wan"
      [wanAssignmentPort]="{ portNumber: 2, vlanTagged: true }"
    />
    <p class="description-grayed">Read-only</p>
    <lib-ethernet-ports-panel
      [device]="device"
      [portVisual]="visual.LINK_AGG_EDIT"
      [trunkNumber]="3"
      [readonly]="true"
    />
    <p class="description-grayed">Disabled</p>
    <lib-ethernet-ports-panel
      [device]="device"
      [portVisual]="visual.PORT_MIRRORING_EDIT"
      [mirroredPortNumbers]="[1, 2, 7]"
      [disabled]="isDisabled()"
    />
  `,
})
export default class FaceplateModesDemo {
  protected readonly visual = EthernetPortVisual;
  protected readonly device = demoDevice(ApiDeviceModel.TM24P);
  protected readonly gateway = demoDevice(ApiDeviceModel.VG5);
  protected readonly network = new WiredNetwork({
    id: 'guests',
    isEnabled: true,
    vlanId: 20,
    wiredNetworkName: 'Guests',
  });
  protected readonly wan = new WanConfig({ id: 'new' });
  protected readonly members = new FormControl([9, 10]);
  /** True if the panel is disabled. The demo sets it after the first rendering, as some pages do. */
  protected readonly isDisabled = signal(false);
  protected readonly portMappings = this.device.config.ethernetPorts.map(
    ({ portNumber, isUplink, trunkNumber }, index) =>
      new PortMapping({
        portNumber,
        isUplink,
        memberOfTrunkNumber: trunkNumber,
        mapping: isUplink || trunkNumber ? 'forbidden' : ['untagged', 'tagged', 'absent'][index % 3],
      }),
  );
  protected readonly poeMappings = this.device.config.ethernetPorts.map(
    ({ portNumber, isPoeSupported, isUplink }, index) =>
      new PoeSchedulePortMapping({
        portNumber,
        isUplink,
        isPoeScheduleAllowed: isPoeSupported,
        usePoeSchedule: index % 2 > 0,
      }),
  );

  constructor() {
    setTimeout(() => this.isDisabled.set(true));
  }
}
