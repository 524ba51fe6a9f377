/**
 * The layout of a device's ports on its faceplate, from left to right. Models with the same faceplate share a template.
 */
export interface PortTemplate {
  /**
   * The templates with labels start at 0 and the others at 1. The index of a port in `labels` is
   * its number minus this value.
   */
  readonly firstPortNumber: 0 | 1;
  /**
   * Equals the sum of rows × columns over all groups, such as 2 × (2 × 6) = 24. Uplink and fibre
   * ports aren't included. Keep both in step when changing a template.
   */
  readonly ethernetPortsCount: number;
  /** Ports are numbered column by column, from top to bottom. */
  readonly ethernetPortsGroupTemplates: readonly PortGroupTemplate[];
  /** One label per port. Only for devices with named ports. */
  readonly labels?: readonly PortLabel[];
  /** Number of copper uplinks that are faster than 1 Gbps. */
  readonly xgtPortsCount?: number;
  /**
   * Two ports in two rows form a single column.
   */
  readonly xgtPortRows?: number;
  readonly sfpPortsCount?: number;
  readonly sfpPortRows?: number;
  readonly sfpPortHideSeparator?: boolean;
  /**
   * This and the next number are separate limits, not a layout: 16 trunks of 8 ports would need
   * 128 ports, more than any template has.
   */
  readonly trunkPortsCount?: number;
  readonly portsPerTrunkCount?: number;
}

export interface PortGroupTemplate {
  readonly rows: number;
  readonly columns: number;
}

export interface PortLabel {
  /** A translation key, or a text that is the same in all languages. */
  readonly text: string;
  readonly styleClass?: string;
}

const TRUNK_PORTS_COUNT_LARGE = { trunkPortsCount: 16, portsPerTrunkCount: 8 };
const ROW_OF_4 = { rows: 1, columns: 4 };
/**
 * Because ports are numbered by column, port 1 is at the top left, port 2 below it and port 3 at
 * the top of the second column.
 */
const BLOCK_OF_12 = { rows: 2, columns: 6 };
const UPLINKS = { xgtPortsCount: 2, xgtPortRows: 2, sfpPortsCount: 2, sfpPortRows: 2, ...TRUNK_PORTS_COUNT_LARGE };

/**
 * Builds a translation key: `enet` becomes "device-details.ethernet-ports.port-labels.enet". A new
 * name therefore needs a translation.
 */
const label = (name: string, styleClass?: string): PortLabel => ({
  text: `device-details.ethernet-ports.port-labels.${name}`,
  styleClass,
});

export const PORTS_1: PortTemplate = {
  firstPortNumber: 0,
  ethernetPortsCount: 1,
  ethernetPortsGroupTemplates: [{ rows: 1, columns: 1 }],
  labels: [label('enet')],
};

/**
 * The labels are in the order of the port numbers, starting with port 0. The last one, port 3, is
 * the port that supplies power according to `portNumbers` of VA52W.
 */
export const WALL_PLATE_4: PortTemplate = {
  firstPortNumber: 0,
  ethernetPortsCount: 4,
  ethernetPortsGroupTemplates: [ROW_OF_4],
  labels: [label('e0pt'), label('e1', 'port-label-lan'), label('e2', 'port-label-lan'), label('e3', 'port-label-poe')],
};

/**
 * Port 0 forms a group of its own. Ports 1 and 2 have the style for power supply, which matches
 * `portNumbers` of VA62W.
 */
export const WALL_PLATE_5: PortTemplate = {
  firstPortNumber: 0,
  ethernetPortsCount: 5,
  ethernetPortsGroupTemplates: [{ rows: 1, columns: 1 }, ROW_OF_4],
  labels: [
    label('e0', 'port-label-wan'),
    label('e1', 'port-label-poe'),
    label('e2', 'port-label-poe'),
    label('e3', 'port-label-lan'),
    label('e4', 'port-label-lan'),
  ],
};

export const PORTS_8: PortTemplate = {
  firstPortNumber: 1,
  ethernetPortsCount: 8,
  ethernetPortsGroupTemplates: [ROW_OF_4, ROW_OF_4],
  sfpPortsCount: 0,
  trunkPortsCount: 4,
  portsPerTrunkCount: 4,
};
/**
 * The fibre count has to follow the spread, because `PORTS_8` sets it to 0.
 */
export const PORTS_8_FIBRE_2: PortTemplate = { ...PORTS_8, sfpPortsCount: 2, sfpPortRows: 1 };

const PORTS_24: PortTemplate = {
  firstPortNumber: 1,
  ethernetPortsCount: 24,
  ethernetPortsGroupTemplates: [BLOCK_OF_12, BLOCK_OF_12],
  trunkPortsCount: 8,
  portsPerTrunkCount: 4,
};
export const PORTS_24_FIBRE_2: PortTemplate = { ...PORTS_24, sfpPortsCount: 2, sfpPortRows: 1 };
export const PORTS_24_FIBRE_4: PortTemplate = { ...PORTS_24, sfpPortsCount: 4, sfpPortRows: 2 };
/**
 * `UPLINKS` comes last, so its trunk limits of 16 and 8 replace the limits of 8 and 4 from
 * `PORTS_24`.
 */
export const PORTS_24_UPLINKS: PortTemplate = { ...PORTS_24, ...UPLINKS };

const PORTS_48: PortTemplate = {
  firstPortNumber: 1,
  ethernetPortsCount: 48,
  ethernetPortsGroupTemplates: [BLOCK_OF_12, BLOCK_OF_12, BLOCK_OF_12, BLOCK_OF_12],
  ...TRUNK_PORTS_COUNT_LARGE,
};
export const PORTS_48_FIBRE_4: PortTemplate = { ...PORTS_48, sfpPortsCount: 4, sfpPortRows: 2 };
/**
 * Differs from `PORTS_48_FIBRE_4` only in the hidden separator, so changes to the ports there
 * apply here too.
 */
export const PORTS_48_FIBRE_4_JOINED: PortTemplate = { ...PORTS_48_FIBRE_4, sfpPortHideSeparator: true };
export const PORTS_48_UPLINKS: PortTemplate = { ...PORTS_48, ...UPLINKS };

export const PORTS_12_UPLINKS: PortTemplate = {
  firstPortNumber: 1,
  ethernetPortsCount: 12,
  ethernetPortsGroupTemplates: [BLOCK_OF_12],
  ...UPLINKS,
};
/**
 * The 4 fibre ports come in addition to the 12 Ethernet ports, which makes 16 ports in total.
 */
export const PORTS_12_AGGREGATION: PortTemplate = {
  firstPortNumber: 1,
  ethernetPortsCount: 12,
  ethernetPortsGroupTemplates: [ROW_OF_4, ROW_OF_4, ROW_OF_4],
  xgtPortsCount: 0,
  sfpPortsCount: 4,
  sfpPortRows: 1,
  ...TRUNK_PORTS_COUNT_LARGE,
};

/**
 * The labels run against the port numbers: port 0 is labelled "4" and port 3 is labelled "1".
 * Don't use a label as a port number. The digits are shown as they are, without a translation key.
 */
export const GATEWAY_4: PortTemplate = {
  firstPortNumber: 0,
  ethernetPortsCount: 4,
  ethernetPortsGroupTemplates: [
    { rows: 1, columns: 1 },
    { rows: 1, columns: 3 },
  ],
  labels: ['4', '3', '2', '1'].map(text => ({ text })),
};
export const GATEWAY_5: PortTemplate = {
  firstPortNumber: 0,
  ethernetPortsCount: 5,
  ethernetPortsGroupTemplates: [{ rows: 1, columns: 1 }, ROW_OF_4],
  labels: ['5', '4', '3', '2', '1'].map(text => ({ text })),
};
