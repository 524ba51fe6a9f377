import { TranslateSingleton } from '@common/core/translate-singleton';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { EthernetPortVisual } from './ethernet-port-visual';
import { getPortAppearance, PortState } from './port-appearance';

const BLACK = '#000000';

export interface PortTileOptions {
  isLabelAtBottom?: boolean;
  isSfpPort?: boolean;
  /** Adds a gap after the port. */
  hasSpacing?: boolean;
}

/**
 * The appearance of one port, as plain values. `PortTilesDirective` compares them with the previous values and redraws
 * only what has changed.
 */
export class PortTile {
  readonly port: EthernetPortStatus;
  readonly tileClass: string;
  readonly contentClass: string;
  readonly text: string | number;
  readonly label: string;
  /** Null if the label is printed in black. */
  readonly labelColor: string | null;
  readonly labelSecondary: string | null;
  /** For screen readers. */
  readonly name: string;
  readonly isPressed: boolean;
  readonly isDisabled: boolean;

  constructor(portVisual: EthernetPortVisual, state: PortState, options: PortTileOptions = {}) {
    const { port, isSelected, isDisabled, isReadonly } = state;
    const appearance = getPortAppearance(portVisual, state);
    this.port = port;
    this.isDisabled = isDisabled || isReadonly;
    this.tileClass = classes(
      'ethernet-port',
      isSelected && 'selected',
      isDisabled && 'disabled',
      options.isSfpPort && 'sfp-port',
      options.isLabelAtBottom && 'label-at-bottom',
      options.hasSpacing && 'port-spacing',
    );
    this.contentClass = classes(
      'ethernet-port-content',
      appearance.contentClass,
      appearance.icon,
      appearance.isEmpty && 'ethernet-port-empty',
    );
    this.text = appearance.text ?? '';
    // Most labels are numbers, which have no translation.
    this.label = Number(port.portLabel) ? port.portLabel : TranslateSingleton.translateIfReady(port.portLabel);
    const color = port.getPortLabelColor();
    this.labelColor = color === BLACK ? null : color;
    this.labelSecondary = appearance.hasWanLabel
      ? TranslateSingleton.translateIfReady('device-details.ethernet-ports.port-labels.wan')
      : null;
    this.name = [port.defaultName, port.getName(), ...(appearance.description ?? []), this.labelSecondary]
      .filter(Boolean)
      .join(', ');
    this.isPressed = appearance.isOn ?? isSelected;
  }
}

function classes(...names: (string | false | undefined)[]) {
  return names.filter(Boolean).join(' ');
}
