/*
 * Edits the mapping objects held by `networkAssignment` in place and then reports the change; a
 * tap that changes nothing reports nothing.
 */
import type { EthernetPortStatus } from '../ethernet-port-status';
import { EthernetPortTaggingEnum } from '../ethernet-port-tagging-enum';
import { PortAssignmentStrategy } from './port-assignment-strategy';

const { ABSENT, FORBIDDEN, TAGGED, UNTAGGED } = EthernetPortTaggingEnum;

/** Assigns a wired network to ports. Each tap on a port selects the next state: untagged, tagged, not assigned. */
export class NetworkAssignmentPortSelectionStrategy extends PortAssignmentStrategy {
  protected handlePortSelection({ portNumber }: EthernetPortStatus) {
    const { networkAssignment } = this.selection;
    const portMapping = networkAssignment.find(portNumber);
    if (!portMapping || portMapping.mapping.shown === FORBIDDEN) return;
    // The cycle is absent, untagged, tagged, absent. Where tagging isn't possible, it is just
    // absent, untagged, absent.
    if (portMapping.mapping === ABSENT) portMapping.mapping = UNTAGGED;
    else portMapping.mapping = portMapping.mapping === UNTAGGED && this.canBeTagged ? TAGGED : ABSENT;
    networkAssignment.report();
  }

  /**
   * Only a management network depends on the device's capability; other networks can be tagged on
   * any switch.
   */
  private get canBeTagged() {
    return !this.selection.network.wiredNetwork?.isManagement || !!this.device.capabilities.has.taggedManagementNetwork;
  }
}
