import { PortSelectionStrategy } from './port-selection-strategy';

/**
 * Base class of the modes in which a tap changes the assignment of a port instead of selecting it. Only for switches.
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
