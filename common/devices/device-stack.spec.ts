import { MacAddress } from '@common/core/mac-address';

import { CombinedInventory } from './combined-inventory';
import { DeviceEntityUpdateStateEnum } from './device-entity-update-state-enum';
import { DeviceStack, DeviceStackReply } from './device-stack';
import { DeviceStackList } from './device-stack-list';
import { DeviceStackMemberRequest } from './device-stack-member-request';
import { Inventory } from './inventory';
import { DeviceReply } from './inventory-device';

const member = (deviceId: string, deviceStackRole: string, device: DeviceReply = {}) => ({
  deviceId,
  deviceStackRole,
  device: { id: deviceId, name: `Switch ${deviceId}`, model: 'WN24', deviceStackRole, deviceStackId: 's1', ...device },
});
const stack = (...deviceStackMembers: DeviceStackReply['deviceStackMembers'] & object) =>
  new DeviceStack({ id: 's1', name: 'Office', deviceStackMembers });

describe('a switch stack', () => {
  it('sorts and counts its members, and also saves those without device data', () => {
    const { deviceStackMembers: members } = stack(
      member('c', 'member1', { status: 'down' }),
      { deviceId: 'x', deviceStackRole: 'member2' },
      member('a', 'conductor'),
      member('b', 'backup'),
    );
    expect(members.memberList.map(({ id }) => id)).toEqual(['a', 'b', 'c']);
    expect([members.getMembersCountText(), members.canAddNewMember, members.canRemoveAnyMember]).toEqual([
      '(2/3)',
      true,
      true,
    ]);
    expect(members.prepareData().map(({ deviceId, deviceStackRole }) => `${deviceId} ${deviceStackRole}`)).toEqual([
      'a conductor',
      'b backup',
      'c member1',
      'x member2',
    ]);
  });

  it('takes its properties from the active conductor', () => {
    const members = [
      member('a', 'conductor'),
      member('b', 'backup', {
        capabilities: { linkAggregation: true },
        parentId: 'p',
        status: 'down',
        ipAddress: '10.0.0.9',
      }),
    ];
    const led = new DeviceStack({ id: 's1', activeConductorId: 'b', deviceStackMembers: members, status: 'up' });
    expect([led.activeConductor.id, led.parentId, led.capabilities.has.linkAggregation]).toEqual(['b', 'p', true]);
    expect([led.statusInfo.isUp, led.statusInfo.ipProperties.ipAddress?.toString()]).toEqual([true, '10.0.0.9']);
    const active = member('a', 'conductor', { status: 'up', operationalState: 'active' });
    expect(new DeviceStack({ status: 'down', deviceStackMembers: [active] }).statusInfo.isOperationalStateDown).toBe(
      true,
    );
    expect([
      stack(...members).activeConductor.id,
      stack(member('z', 'unheard of')).activeConductor.id,
      stack().activeConductor.id,
    ]).toEqual(['a', 'z', '']);
    expect(new DeviceStack({ deviceStackMembers: members }).id).toBe('a');
  });

  it.each([
    [{}, false],
    [{ status: 'down' }, true],
    [{ status: 'down', operationalState: 'rebooting' }, false],
    [{ status: 'up', operationalState: 'down' }, false],
  ])('offers to replace a member that is %j: %s', (device, expected) => {
    expect(stack(member('a', 'conductor'), member('b', 'backup', device)).deviceStackMembers.canReplaceMember).toBe(
      expected,
    );
  });

  it('has the capabilities of all its members, and its locator LED is on if those of all online members are on', () => {
    const capabilities = { networkDiagnostics: true, cableTest: true, portMirroring: true };
    const members = [
      member('a', 'conductor', { capabilities, status: 'down' }),
      member('b', 'backup', { capabilities, isLocatorLedActive: true, isUpToDate: false }),
    ];
    const one = new DeviceStack({ id: 's1', status: 'up', operationalState: 'active', deviceStackMembers: members });
    expect([one.capabilities.canShowNetworkDiagnostics(), one.capabilities.canShowCableTest]).toEqual([true, true]);
    expect([one.config.isLocatorLedActive, one.statusInfo.updateStateEnum]).toEqual([
      true,
      DeviceEntityUpdateStateEnum.NOT_UP_TO_DATE_ONLINE,
    ]);
    one.config.isLocatorLedActive = false;
    expect(one.memberList.map(({ device }) => device.config.isLocatorLedActive)).toEqual([false, false]);
    expect(stack(member('a', 'conductor', { status: 'down' })).config.isLocatorLedActive).toBe(true);
  });

  it('adds the problems of its alerts to the members that they name', () => {
    const activeAlerts = [
      {
        id: 'alert',
        type: 'stackMemberPoePseFault',
        severity: 'major',
        alertTypeProperties: { devices: [{ deviceId: 'b' }] },
      },
    ];
    const one = new DeviceStack({
      id: 's1',
      activeAlerts,
      deviceStackMembers: [member('a', 'conductor'), member('b', 'backup')],
    });
    expect([one, ...one.memberList.map(({ device }) => device)].map(({ hasProblems }) => hasProblems)).toEqual([
      true,
      false,
      true,
    ]);
    expect(one.getStackSpecificMostSevereAlert()).toBeUndefined();
  });

  it('saves its settings and members, not the ports', () => {
    const reply = {
      id: 's1',
      name: 'Office',
      defaultName: 'Office',
      desiredRedundancyTopology: 'ring',
      trunkPorts: [{ trunkNumber: 1 }],
    };
    expect(new DeviceStack({ ...reply, deviceStackMembers: [member('a', 'conductor')] }).prepareData()).toEqual({
      name: '',
      isJumboFrameEnabled: false,
      isRouter: false,
      desiredRedundancyTopology: 'ring',
      trunkPorts: [expect.objectContaining({ trunkNumber: 1 })],
      deviceStackMembers: [{ deviceId: 'a', deviceStackRole: 'conductor' }],
    });
    expect(
      [new DeviceStackMemberRequest(new MacAddress('AA')), new DeviceStackMemberRequest()].map(request =>
        request.prepareData(),
      ),
    ).toEqual([
      { macAddress: 'AA', deviceStackRole: null },
      { macAddress: null, deviceStackRole: null },
    ]);
  });
});

it('shows a stack instead of its members in the device list', () => {
  const inventory = new Inventory({
    elements: [
      { id: 'ap', health: 'good' },
      { id: 'down', health: 'good', status: 'down' },
      member('a', 'conductor').device,
    ],
  });
  const stacks = new DeviceStackList({
    elements: [{ id: 's1', health: 'poor', deviceStackMembers: [member('a', 'conductor')] }],
  });
  const combined = new CombinedInventory(inventory, stacks);
  expect(combined.getSortedEntities().map(({ id }) => id)).toEqual(['s1', 'down', 'ap']);
  expect([
    combined.getEntity('a'),
    combined.getSortedDeviceEntities().length,
    stacks.findStackByDeviceId('a')?.id,
  ]).toEqual([undefined, 3, 's1']);
  expect(new CombinedInventory(undefined, stacks).getSortedEntities()).toHaveLength(1);
});
