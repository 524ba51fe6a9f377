import { Injectable } from '@angular/core';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { TrunkPort } from '@common/ports/trunk-port';

/** Holds the port, or the link aggregation, that several screens edit together. */
@Injectable()
export class PortManagementService {
  private port?: EthernetPortStatus;
  private trunkPort?: TrunkPort;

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

  clearPort() {
    this.port = undefined;
    this.trunkPort = undefined;
  }

  clear() {
    this.clearPort();
  }
}
