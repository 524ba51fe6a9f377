import { Component, input, OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

export interface EntityWithUplink {
  hasGatewayRole: boolean;
  isOverTheAirConnectivity: boolean;
  ethernetPortsCount: number;
  getImageBig(): string;
}

/**
 * Shows the uplink of a device and, for a gateway, its local network. `lib-site-topology` shows the map of the whole
 * site.
 */
@Component({
  selector: 'lib-device-topology',
  imports: [TranslatePipe],
  templateUrl: './device-topology.component.html',
  styleUrl: './device-topology.component.scss',
})
export class DeviceTopologyComponent implements OnInit {
  readonly deviceEntity = input.required<EntityWithUplink>();

  protected isGateway = false;
  protected hasWirelessUplink = false;
  protected hasWiredLocalNetwork = false;
  protected uplinkTitle = '';

  ngOnInit() {
    const device = this.deviceEntity();
    this.isGateway = device.hasGatewayRole;
    this.hasWirelessUplink = device.isOverTheAirConnectivity;
    this.hasWiredLocalNetwork = device.ethernetPortsCount > 1;
    this.uplinkTitle = `device-details.device-connectivity.${this.isGateway ? 'internet' : 'local-network'}`;
  }
}
