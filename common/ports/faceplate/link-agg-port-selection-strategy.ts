/*
 * Keeps the trunk number in `linkAgg` and the set of selected ports in step. A path that picks a
 * port stores its trunk number first and then selects the members found with it; the link
 * aggregation reported to the page is looked up from the same number.
 */
import type { EthernetPortStatus } from '../ethernet-port-status';
import { PortSelectionStrategy } from './port-selection-strategy';

/**
 * Selects a port together with all members of its link aggregation. `LinkAggEditPortSelectionStrategy` edits the members.
 */
export class LinkAggPortSelectionStrategy extends PortSelectionStrategy {
  initPortsSelection() {
    const { linkAgg } = this.selection;
    const firstMember = this.device.config.ethernetPorts.find(port => port.hasTrunkAssigned);
    // Tests for `undefined` and `null` explicitly, so that a trunk number of 0 would count as
    // given.
    if (linkAgg.trunkNumber !== undefined && linkAgg.trunkNumber !== null) this.selectOnly(this.getTrunkMembers());
    else if (firstMember) this.handlePortSelection(firstMember);
    else this.selectFirstPort();
  }

  updatePortsSelection() {
    const port = this.device.config.findEthernetPort(this.selection.userSelectedPortNumber);
    if (port) return this.handlePortSelection(port);
    // The chosen port no longer exists, so its trunk number must go as well, or the old link
    // aggregation would still be reported.
    this.selection.linkAgg.trunkNumber = undefined;
    this.selectOnly([]);
  }

  protected handlePortSelection(port: EthernetPortStatus) {
    // Must come before `getTrunkMembers`, which takes no argument and relies on this number.
    this.selection.linkAgg.trunkNumber = port.trunkNumber;
    this.selectOnly([port.portNumber ?? 0, ...this.getTrunkMembers()]);
  }

  protected override syncPortsSelectionChanged() {
    this.reportSelectedPort(() => this.selection.findTrunkPort(this.selection.linkAgg.trunkNumber));
  }
}
