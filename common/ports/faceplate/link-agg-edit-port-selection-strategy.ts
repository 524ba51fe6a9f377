import { isAbsent } from '@common/core/comparators';

import type { EthernetPortStatus } from '../ethernet-port-status';
import { PortSelectionStrategy } from './port-selection-strategy';

const MAX_PORT_PER_TRUNK_ERROR = 'device-details.ethernet-ports.max-port-per-trunk-reached';

/** Selects the members of one link aggregation, as the value of a form control. */
export class LinkAggEditPortSelectionStrategy extends PortSelectionStrategy {
  private errorMessageKey = '';
  /** The device and link aggregation whose members were preselected. */
  private preselectedFor = '';

  override get showSelectedPortsFooter() {
    return this.selection.showSelectedMemberList;
  }

  initPortsSelection() {
    this.updatePortsSelection();
  }

  updatePortsSelection() {
    const { trunkNumber } = this.selection.linkAgg;
    if (isAbsent(trunkNumber)) {
      // A programming error of the page: log it, but don't show it to the user.
      // eslint-disable-next-line no-console
      console.warn('A trunk number is required when using EthernetPortVisual.LINK_AGG_EDIT');
      return;
    }
    // Keep the user's selection when polling updates the same device.
    if (this.preselectedFor !== this.editedLinkAgg) this.selectOnly(this.getTrunkMembers());
    this.preselectedFor = this.editedLinkAgg;
  }

  override writePortSelection(portNumbers?: number[] | null) {
    this.selectedPortNumbers = portNumbers ?? undefined;
    this.selectOnly(portNumbers ?? this.getTrunkMembers());
    this.preselectedFor = this.editedLinkAgg;
    this.syncPortsSelection();
  }

  /** Members need the same speed, and can't belong to another link aggregation or receive mirrored traffic. */
  override isDisabled(port: EthernetPortStatus) {
    const { ethernetPorts, portMirroringConfig } = this.device.config;
    if (port.hasTrunkAssigned && port.trunkNumber !== this.selection.linkAgg.trunkNumber) return true;
    const firstMember = ethernetPorts.find(({ portNumber }) => portNumber === this.selectedPortNumbers?.[0]);
    if (firstMember && firstMember.maxSpeed !== port.maxSpeed) return true;
    return portMirroringConfig.isEnabled && portMirroringConfig.destinationPortNumber === port.portNumber;
  }

  override getErrorMessageKey() {
    return this.errorMessageKey;
  }

  protected handlePortSelection(port: EthernetPortStatus) {
    const maxMembers = this.device.model.portsPerTrunkCount;
    this.errorMessageKey = '';
    if (this.isDisabled(port)) return;
    if (this.selectedPortNumberMapping.delete(port.portNumber!)) return;
    if (maxMembers && this.selectedPortNumberMapping.size >= maxMembers)
      this.errorMessageKey = MAX_PORT_PER_TRUNK_ERROR;
    else this.selectedPortNumberMapping.add(port.portNumber!);
  }

  private get editedLinkAgg() {
    return `${this.device.id} ${this.selection.linkAgg.trunkNumber}`;
  }
}
