/*
 * Maps each display mode of the faceplate to the class that handles taps in that mode, and creates
 * it. The strategy gets the context shared with the panel, through which it reads inputs and
 * reports the selection.
 */
import { CableTestPortSelectionStrategy } from './cable-test-port-selection-strategy';
import { EthernetPortVisual } from './ethernet-port-visual';
import { LinkAggEditPortSelectionStrategy } from './link-agg-edit-port-selection-strategy';
import { LinkAggPortSelectionStrategy } from './link-agg-port-selection-strategy';
import { NetworkAssignmentPortSelectionStrategy } from './network-assignment-port-selection-strategy';
import { PortMirroringPortSelectionStrategy } from './port-mirroring-port-selection-strategy';
import type { PortSelectionContext } from './port-selection-context';
import type { PortSelectionStrategy } from './port-selection-strategy';
import { PowerSchedulePortSelectionStrategy } from './power-schedule-port-selection-strategy';
import { SinglePortSelectionStrategy } from './single-port-selection-strategy';
import { WanNetworkAssignmentPortSelectionStrategy } from './wan-network-assignment-port-selection-strategy';

/**
 * The `Record` type makes the compiler demand an entry for every mode, so a new mode can't be
 * added without choosing its strategy. Modes may share a class, as STATUS and NETWORK do; the
 * visual is passed to the constructor as well, so the instance still knows its mode.
 */
const STRATEGIES: Record<
  EthernetPortVisual,
  new (selection: PortSelectionContext, portVisual: EthernetPortVisual) => PortSelectionStrategy
> = {
  [EthernetPortVisual.STATUS]: SinglePortSelectionStrategy,
  [EthernetPortVisual.NETWORK]: SinglePortSelectionStrategy,
  [EthernetPortVisual.LINK_AGG]: LinkAggPortSelectionStrategy,
  [EthernetPortVisual.LINK_AGG_EDIT]: LinkAggEditPortSelectionStrategy,
  [EthernetPortVisual.CABLE_TEST]: CableTestPortSelectionStrategy,
  [EthernetPortVisual.NETWORK_ASSIGNMENT]: NetworkAssignmentPortSelectionStrategy,
  [EthernetPortVisual.WAN_NETWORK_ASSIGNMENT]: WanNetworkAssignmentPortSelectionStrategy,
  [EthernetPortVisual.PORT_MIRRORING_EDIT]: PortMirroringPortSelectionStrategy,
  [EthernetPortVisual.POWER_SCHEDULE_PORT_ASSIGNMENT]: PowerSchedulePortSelectionStrategy,
};

export class PortSelectionStrategyFactory {
  /**
   * Creates a new strategy on each call, with an empty selection of its own. Only what is stored
   * in `selection` outlives a change of mode.
   */
  static getVisualDef(portVisual: EthernetPortVisual, selection: PortSelectionContext): PortSelectionStrategy {
    return new STRATEGIES[portVisual](selection, portVisual);
  }
}
