import { Injectable } from '@angular/core';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import { TrunkPort } from '@common/ports/trunk-port';

/** Holds the port, or the link aggregation, that several screens edit together, and the servers that let devices in through any port. */
@Injectable()
export class PortManagementService {
  private port?: EthernetPortStatus;
  private trunkPort?: TrunkPort;
  private portAccessControlSettings?: PortAccessControlSettings;

  getPort() {
    return this.port ?? this.trunkPort;
  }

  setPort(port: EthernetPortStatus | TrunkPort) {
    if (port instanceof TrunkPort) this.setTrunkPort(port);
    else this.setEthernetPort(port);
  }

  getEthernetPort() {
    return this.port;
  }

  setEthernetPort(port: EthernetPortStatus) {
    this.clearPort();
    this.port = port;
  }

  getTrunkPort() {
    return this.trunkPort;
  }

  setTrunkPort(trunkPort: TrunkPort) {
    this.clearPort();
    this.trunkPort = trunkPort;
  }

  getPortAccessControlSettings() {
    return this.portAccessControlSettings;
  }

  setPortAccessControlSettings(settings: PortAccessControlSettings) {
    this.portAccessControlSettings = settings;
  }

  clearPort() {
    this.port = undefined;
    this.trunkPort = undefined;
  }

  clear() {
    this.clearPort();
    this.portAccessControlSettings = undefined;
  }
}
