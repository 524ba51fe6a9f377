import type { DeviceDetail } from '@common/devices/device-detail';
import { WALL_PLATE_5 } from '@common/wire/port-templates';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { DeviceFaceplateLayout, PortGroupColumn } from './device-faceplate-layout';
import type { PortTile, PortTileOptions } from './port-tile';

type DrawPort = (port: EthernetPortStatus, options?: PortTileOptions) => PortTile;

/** A group of ports, or the ventilation holes next to the SFP ports. */
export interface FaceplateSection {
  tiles: PortTile[];
  rows: number;
  icon?: string;
  title?: string;
  /** Whether the section is aligned with the bottom row of the other ports. */
  isAtBottom?: boolean;
  bulletsCount?: number;
}

/** Groups the ports of an access point into WAN and LAN. */
export function drawAccessPoint(
  { lanPorts, wanPort }: DeviceDetail,
  layout: DeviceFaceplateLayout,
  drawPort: DrawPort,
): FaceplateSection[] {
  const hasGap = !wanPort && layout.ethPortsTemplate === WALL_PLATE_5;
  const lan = lanPorts.map(port => drawPort(port, { hasSpacing: hasGap && port.portNumber === 0 }));
  return [
    ...(wanPort ? [{ icon: 'qv-wan', title: 'WAN', rows: 1, tiles: [drawPort(wanPort)] }] : []),
    ...(lan.length ? [{ icon: 'qv-lan', title: 'LAN', rows: 1, tiles: lan }] : []),
  ];
}

export function drawSwitch(
  { ethernetPorts }: DeviceDetail,
  layout: DeviceFaceplateLayout,
  drawPort: DrawPort,
): FaceplateSection[] {
  const { ethernetPortsGroups, xgtPortsGroup, sfpPortsGroup, showSfpPortsOnBottom: isAtBottom } = layout;

  // Column by column, so that screen readers read the ports in the order of their numbers.
  const draw = (columns: readonly PortGroupColumn[], isSfpPort = false): FaceplateSection => ({
    rows: columns[0].rowPositions.length,
    tiles: columns.flatMap(({ rowPositions }) =>
      rowPositions.flatMap(({ portIndex }, row) => {
        const port = ethernetPorts[portIndex];
        const isLabelAtBottom = row % 2 > 0 || (isSfpPort && isAtBottom);
        return port ? drawPort(port, { isSfpPort, isLabelAtBottom }) : [];
      }),
    ),
  });

  const copper = [...ethernetPortsGroups, ...(xgtPortsGroup ? [xgtPortsGroup] : [])].map(({ columns }) =>
    draw(columns),
  );
  if (!sfpPortsGroup) return copper;
  const perforation: FaceplateSection = { tiles: [], rows: 0, bulletsCount: layout.sfpBulletsCount, isAtBottom };
  const cages = layout.showSfpPortColumnSeparator
    ? sfpPortsGroup.columns.map(column => [column])
    : [sfpPortsGroup.columns];
  return [...copper, ...cages.flatMap(columns => [perforation, { ...draw(columns, true), isAtBottom }]), perforation];
}
