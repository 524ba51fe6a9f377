import type { EthernetPortStatus } from '../ethernet-port-status';
import { SinglePortSelectionStrategy } from './single-port-selection-strategy';

/** Selects the port for a cable test. */
export class CableTestPortSelectionStrategy extends SinglePortSelectionStrategy {
  override isDisabled(port: EthernetPortStatus) {
    return !port.canRunCableTest || !port.isActive;
  }

  protected override handlePortSelection(port: EthernetPortStatus) {
    if (!this.isDisabled(port)) super.handlePortSelection(port);
  }
}
