import { readEach } from '@common/core/lists';
import { isAbsent } from '@common/core/comparators';

import { EthernetPortStatus } from './ethernet-port-status';
import { PortFactory } from './port-factory';
import { TrunkPort, TrunkPortReply } from './trunk-port';

/** The link aggregations of a device or a stack. A link aggregation is in use if at least one port has its number. */
export class TrunkPortCollection {
  readonly trunkPorts: TrunkPort[];

  constructor(
    replies: readonly TrunkPortReply[],
    readonly ethernetPorts: readonly EthernetPortStatus[],
  ) {
    this.trunkPorts = readEach(replies, reply => PortFactory.createTrunkPort(reply));
  }

  findTrunkPort(trunkNumber?: number): TrunkPort | undefined {
    return isAbsent(trunkNumber) ? undefined : this.trunkPorts.find(trunk => trunk.trunkNumber === trunkNumber);
  }

  getFirstUsedTrunkPort() {
    return this.trunkPorts.find(({ trunkNumber }) => this.isTrunkPortUsed(trunkNumber));
  }

  getFirstUnusedTrunkPort() {
    return this.trunkPorts.find(({ trunkNumber }) => !this.isTrunkPortUsed(trunkNumber));
  }

  setTrunkPort(trunkPort: TrunkPort) {
    const index = this.trunkPorts.findIndex(({ trunkNumber }) => trunkNumber === trunkPort.trunkNumber);
    if (index >= 0) this.trunkPorts[index] = trunkPort;
  }

  isTrunkPortUsed(trunkNumber?: number) {
    return !isAbsent(trunkNumber) && this.ethernetPorts.some(port => port.trunkNumber === trunkNumber);
  }

  getAssignedLagsCount() {
    return new Set(this.ethernetPorts.filter(port => port.hasTrunkAssigned).map(port => port.trunkNumber)).size;
  }

  prepareData() {
    return this.trunkPorts.map(trunk => trunk.prepareData());
  }
}
