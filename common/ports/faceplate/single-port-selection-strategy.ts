import type { EthernetPortStatus } from '../ethernet-port-status';
import { PortSelectionStrategy } from './port-selection-strategy';

/** Selects one port to show its details. */
export class SinglePortSelectionStrategy extends PortSelectionStrategy {
  initPortsSelection() {
    this.selectFirstPort();
  }

  updatePortsSelection() {
    this.selectSinglePortNumber(this.selection.userSelectedPortNumber);
  }

  protected handlePortSelection(port: EthernetPortStatus) {
    this.selectSinglePort(port);
  }

  protected override syncPortsSelectionChanged() {
    this.reportSelectedPort(port => this.selection.findTrunkPort(port?.trunkNumber));
  }
}
