import { PortSelectionStrategy } from './port-selection-strategy';

/** Base of the modes in which a tap changes what a port does. No port is ever selected, and only switches take part. */
export abstract class PortAssignmentStrategy extends PortSelectionStrategy {
  initPortsSelection() {}

  updatePortsSelection() {}

  override syncPortsSelection() {}

  override canShowApPortsView() {
    return false;
  }

  override canShowSwitchPortsView() {
    return this.hasSwitching;
  }
}
