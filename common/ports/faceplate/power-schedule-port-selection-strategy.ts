import type { EthernetPortStatus } from '../ethernet-port-status';
import { PortAssignmentStrategy } from './port-assignment-strategy';

/** Selects the ports that follow the power schedule of the site. */
export class PowerSchedulePortSelectionStrategy extends PortAssignmentStrategy {
  protected handlePortSelection({ portNumber }: EthernetPortStatus) {
    const { powerSchedule } = this.selection;
    const portMapping = powerSchedule.find(portNumber);
    if (!portMapping?.isPoeScheduleAllowed) return;
    portMapping.usePoeSchedule = !portMapping.usePoeSchedule;
    powerSchedule.report();
  }
}
