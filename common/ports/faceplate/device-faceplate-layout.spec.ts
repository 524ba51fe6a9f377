import {
  PORTS_24_FIBRE_2,
  PORTS_24_FIBRE_4,
  PORTS_48_UPLINKS,
  PORTS_8_FIBRE_2,
  PortTemplate,
} from '@common/wire/port-templates';

import { DeviceFaceplateLayout, PortGroup } from './device-faceplate-layout';

describe('the layout of a faceplate', () => {
  /** The slots of the top row, then those of the bottom row. */
  const rowsOf = (groups: readonly PortGroup[]) => {
    const columns = groups.flatMap(group => group.columns);
    return [0, 1].map(row => columns.flatMap(({ rowPositions }) => rowPositions[row]?.portIndex ?? []).join(' '));
  };

  it.each<[string, PortTemplate, string[], string[], [boolean, boolean, number]]>([
    ['8 ports in one row', PORTS_8_FIBRE_2, ['0 1 2 3 4 5 6 7', ''], ['8 9', ''], [true, false, 4]],
    [
      '24 ports, two SFP ports in the bottom row',
      PORTS_24_FIBRE_2,
      ['0 2 4 6 8 10 12 14 16 18 20 22', '1 3 5 7 9 11 13 15 17 19 21 23'],
      ['24 25', ''],
      [false, true, 5],
    ],
    [
      '24 ports, four SFP ports',
      PORTS_24_FIBRE_4,
      ['0 2 4 6 8 10 12 14 16 18 20 22', '1 3 5 7 9 11 13 15 17 19 21 23'],
      ['24 26', '25 27'],
      [false, false, 9],
    ],
  ])('has %s', (_, template, ethernet, sfp, looks) => {
    const layout = new DeviceFaceplateLayout(template);
    expect([rowsOf(layout.ethernetPortsGroups), rowsOf([layout.sfpPortsGroup!])]).toEqual([ethernet, sfp]);
    expect([layout.hasSinglePortRow, layout.showSfpPortsOnBottom, layout.sfpBulletsCount]).toEqual(looks);
  });

  it('places 10-gigabit copper ports before the SFP ports', () => {
    const { ethernetPortsGroups, xgtPortsGroup, sfpPortsGroup } = new DeviceFaceplateLayout(PORTS_48_UPLINKS);
    expect([ethernetPortsGroups.length, rowsOf([xgtPortsGroup!]), rowsOf([sfpPortsGroup!])]).toEqual([
      4,
      ['48', '49'],
      ['50', '51'],
    ]);
  });

  it('is empty without groups of ports', () => {
    const { ethernetPortsGroups, xgtPortsGroup, sfpPortsGroup } = new DeviceFaceplateLayout({
      ...PORTS_48_UPLINKS,
      ethernetPortsGroupTemplates: [],
    });
    expect([ethernetPortsGroups, xgtPortsGroup, sfpPortsGroup]).toEqual([[], undefined, undefined]);
  });
});
