/*
 * Checks WAN configurations, their status and their container from the outside. Raw values go in
 * through the constructors, and the tests look at the converted fields, the data prepared for
 * sending, the sort order and the limit on further WANs. Each test builds its own objects, so the
 * tests don't depend on their order.
 */
import { LinkEnum } from '@common/core/link-enum';
import { PriorityEnum } from '@common/core/priority-enum';

import { WanConfig } from './wan-config';
import { WanContainer } from './wan-container';
import { WanStatus } from './wan-status';

describe('a WAN', () => {
  it('uses DHCP and a wired link by default', () => {
    const wan = new WanConfig();
    expect(wan).toMatchObject({ linkType: LinkEnum.WIRED, priority: PriorityEnum.UNKNOWN, vlanTagged: false });
    expect(wan.prepareData()).toMatchObject({ id: '', name: '', ipAssignmentScheme: 'dhcp', vlanTagged: false });
  });

  it('sends its settings, not its state', () => {
    const settings = { id: 'w', name: 'Fibre', vlanTagged: true, vlanId: 20, portNumber: 0 };
    const wan = new WanStatus({
      ...settings,
      ipAssignmentScheme: 'pppoe',
      priority: 1,
      linkType: 'cellular',
      health: 'poor',
      speed: 'gbps10',
    });
    expect([wan.priority, wan.linkType]).toEqual([PriorityEnum.PRIMARY, LinkEnum.CELLULAR]);
    // The three address configurations are split off, so that the rest can be compared as a whole.
    // The comparison fails if `health`, `speed`, `priority` or `linkType` is sent, or if the falsy
    // `portNumber` 0 gets lost.
    const { dhcpConfig, staticIpConfig, pppoeConfig, ...sent } = wan.prepareData();
    expect(sent).toEqual({ ...settings, ipAssignmentScheme: 'pppoe' });
    // All three configurations are present, although only PPPoE is selected.
    expect([dhcpConfig, staticIpConfig, pppoeConfig].every(Boolean)).toBe(true);
  });

  it('is sorted by health, then by VLAN and name', () => {
    const wans = [
      new WanConfig({ id: 'no state' }),
      new WanStatus({ id: 'good', health: 'good', vlanId: 1 }),
      new WanStatus({ id: 'poor 10', health: 'poor', name: 'WAN 10' }),
      new WanStatus({ id: 'poor 2', health: 'poor', name: 'wan 2' }),
      new WanStatus({ id: 'poor, VLAN 20', health: 'poor', vlanId: 20 }),
      new WanStatus({ id: 'poor, VLAN 0', health: 'poor', vlanId: 0 }),
    ];
    // Poor health comes first, and a WAN without a state comes last. VLAN 0 counts as a VLAN, so
    // it precedes VLAN 20, and WANs without a VLAN follow. "wan 2" precedes "WAN 10" only if
    // digits are compared as numbers and upper case doesn't decide.
    expect(wans.sort((a, b) => a.compareTo(b)).map(({ id }) => id)).toEqual([
      'poor, VLAN 0',
      'poor, VLAN 20',
      'poor 2',
      'poor 10',
      'good',
      'no state',
    ]);
  });

  it.each([
    [
      {
        maxWans: 2,
        excludedIpAddressScopes: [
          { network: '10.0.0.0', netmask: 8 },
          { network: '10.1.0.0', netmask: '255.255.0.0' },
        ],
      },
      true,
      ['10.0.0.0/8', '10.1.0.0/16'],
    ],
    [{ maxWans: 1 }, false, []],
    [undefined, false, []],
  ])('can be followed by another one with %j: %s', (metaData, canAddNewEntity, scopes) => {
    const wans = new WanContainer({ elements: [{ id: 'w' }], metaData });
    expect([
      wans.canAddNewEntity,
      wans.metaData.excludedIpAddressScopes.map(scope => scope.getCIDRAddressStr()),
    ]).toEqual([canAddNewEntity, scopes]);
  });
});
