import type { EthernetPortStatus } from '../ethernet-port-status';
import { PortMirroringConfig } from '../port-mirroring-config';
import { PortSelectionStrategy } from './port-selection-strategy';

/** Selects the ports whose traffic is copied to another port. */
export class PortMirroringPortSelectionStrategy extends PortSelectionStrategy {
  /** The panel is disabled while mirroring is active, but still has to show the selection. */
  override readonly isShownWhileDisabled = true;

  override get showSelectedPortsFooter() {
    return this.selection.showSelectedMemberList;
  }

  initPortsSelection() {
    this.updatePortsSelection();
  }

  updatePortsSelection() {
    this.selectOnly(this.selection.portMirroring.mirroredPortNumbers ?? []);
  }

  override isDisabled({ portNumber }: EthernetPortStatus) {
    return portNumber === this.selection.portMirroring.mirrorDestinationPortNumber;
  }

  protected handlePortSelection(port: EthernetPortStatus) {
    const sources = this.selectedPortNumberMapping;
    if (sources.delete(port.portNumber!) || this.isDisabled(port)) return;
    if (sources.size < PortMirroringConfig.MAX_SOURCE_MIRRORING_PORTS) sources.add(port.portNumber!);
  }

  /** Reports the selection to the page. Changes the page's array in place instead of replacing it. */
  protected override syncPortsSelectionChanged() {
    const { portMirroring } = this.selection;
    const list = (portMirroring.mirroredPortNumbers ??= []);
    list.splice(0, list.length, ...this.selectedPortNumbers!);
    setTimeout(() => portMirroring.mirroredPortNumbersChange.next(list));
  }
}
