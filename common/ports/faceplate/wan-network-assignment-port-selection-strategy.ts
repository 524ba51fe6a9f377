import type { EthernetPortStatus } from '../ethernet-port-status';
import { PortAssignmentStrategy } from './port-assignment-strategy';

/** Selects the port for a WAN. A second tap on the same port switches its VLAN tag on or off. */
export class WanNetworkAssignmentPortSelectionStrategy extends PortAssignmentStrategy {
  protected handlePortSelection(port: EthernetPortStatus) {
    const { wan, wanNetworkAssignmentPort } = this.selection;
    const { assignmentPort, assignmentPortChange } = wanNetworkAssignmentPort;
    if (!wan || !assignmentPort || !port.canAssignWan(wan)) return;
    if (assignmentPort.portNumber === port.portNumber) assignmentPort.vlanTagged = !assignmentPort.vlanTagged;
    else assignmentPort.portNumber = port.portNumber;
    assignmentPortChange.next(assignmentPort);
  }
}
