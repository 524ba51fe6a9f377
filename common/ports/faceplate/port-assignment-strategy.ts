import { PortSelectionStrategy } from './port-selection-strategy';

/**
 * Base class for assigning the ports of a switch to something, such as a network or the power schedule: a tap on a port
 * changes its assignment instead of selecting the port.
 */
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
