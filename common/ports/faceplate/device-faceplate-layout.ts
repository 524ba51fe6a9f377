import type { PortTemplate } from '@common/wire/port-templates';

export interface PortSlot {
  /** Index in the device's `ethernetPorts`, which are in the order of the faceplate. */
  readonly portIndex: number;
}

export interface PortGroupColumn {
  /** Top row first. */
  readonly rowPositions: readonly PortSlot[];
}

export interface PortGroup {
  readonly columns: readonly PortGroupColumn[];
}

/** The arrangement of the ports on the faceplate of a switch or gateway, column by column and from top to bottom. */
export class DeviceFaceplateLayout {
  readonly ethernetPortsGroups: readonly PortGroup[] = [];
  readonly xgtPortsGroup?: PortGroup;
  readonly sfpPortsGroup?: PortGroup;
  /** Number of ventilation holes drawn next to the SFP ports. */
  readonly sfpBulletsCount: number = 0;
  readonly hasSinglePortRow: boolean = true;
  readonly showSfpPortsOnBottom: boolean = false;
  private slotCount = 0;

  constructor(readonly ethPortsTemplate: PortTemplate) {
    const {
      ethernetPortsGroupTemplates: groups,
      xgtPortsCount = 0,
      xgtPortRows = 1,
      sfpPortsCount = 0,
      sfpPortRows = 1,
    } = ethPortsTemplate;
    if (!groups.length) return;
    this.hasSinglePortRow = Math.max(...groups.map(({ rows }) => rows)) === 1;
    this.ethernetPortsGroups = groups.map(({ columns, rows }) => this.newPortGroup(columns, rows));
    if (xgtPortsCount) this.xgtPortsGroup = this.newPortGroup(xgtPortsCount / xgtPortRows, xgtPortRows);
    if (!sfpPortsCount) return;
    this.sfpPortsGroup = this.newPortGroup(sfpPortsCount / sfpPortRows, sfpPortRows);
    this.showSfpPortsOnBottom = sfpPortRows === 1 && !this.hasSinglePortRow;
    this.sfpBulletsCount = this.hasSinglePortRow ? 4 : sfpPortRows > 1 ? 9 : 5;
  }

  get showSfpPortColumnSeparator() {
    return !this.ethPortsTemplate.sfpPortHideSeparator;
  }

  private newPortGroup(columnCount: number, rowCount: number): PortGroup {
    const newColumn = () => ({
      rowPositions: Array.from({ length: rowCount }, () => ({ portIndex: this.slotCount++ })),
    });
    return { columns: Array.from({ length: columnCount }, newColumn) };
  }
}
