/** Endpoints for stacks of switches. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiStackAction, ApiStackRole, ApiStackTopology } from '@common/wire/devices';
import { ApiAlertType } from '@common/wire/health';
import { alertRecord } from '../model/alerts';
import {
  clearAlerts,
  removeDevice,
  dissolveStack,
  removeFromStack,
  snapshotOf,
  restart,
} from '../model/network/changes';
import { type Device, featuresOf, type Stack, stackNameOf, trunksOf } from '../model/network/device';
import type { Snapshot } from '../model/network/snapshot';
import type { Site } from '../model/sites';
import { badRequest, conflict, notFound, requireUniqueName } from '../http-error';
import { deviceRecord, trunkRecord } from './device-record';
import { SWITCH_TO_LOCAL, resetTrunk, TrunkBody, writeTrunks } from './inventory';
import { listOf, type Rest, type SiteCall } from './rest';
import { Name, OrNull } from './schemas';
import { oneOf } from '../validation';

const MAX_MEMBERS = 4;
const MAX_TRUNKS = 16;

const Member = Type.Object({ macAddress: OrNull(Type.String()), deviceStackRole: OrNull(oneOf(ApiStackRole)) });
const StackBody = Type.Object({
  name: Name,
  isJumboFrameEnabled: Type.Boolean(),
  isRouter: Type.Boolean(),
  trunkPorts: Type.Array(TrunkBody),
  desiredRedundancyTopology: Type.Optional(oneOf(ApiStackTopology)),
  deviceStackMembers: Type.Array(Type.Object({ deviceId: Type.String(), deviceStackRole: oneOf(ApiStackRole) })),
});

export function stacks(rest: Rest): void {
  const { DeviceStacksCreateAll, DeviceStacksUpdateAll, DeviceStacksDeleteAll, DeviceStacksMembersDeleteAll } =
    ApiSitePermission;

  rest.site.get('deviceStacks', ({ site }) => {
    const snapshot = snapshotOf(site);
    return listOf(site.network.stacks.map(stack => stackRecord(snapshot, stack)));
  });

  rest.site.post(
    'deviceStacks',
    { permission: DeviceStacksCreateAll, body: Type.Array(Member, { minItems: 2, maxItems: MAX_MEMBERS }) },
    ({ site, body }) => {
      const members = body.map(({ macAddress }) => freeSwitch(site, macAddress));
      const stack: Stack = {
        id: `${site.id}-stack-${members[0].serialNumber.toLowerCase()}`,
        name: '',
        defaultName: `Stack ${members[0].serialNumber}`,
        members: [],
        desiredTopology: ApiStackTopology.Ring,
        topology: ApiStackTopology.Ring,
        isJumboFrameEnabled: false,
        isRouter: false,
        trunks: trunksOf(site.network.management.id, MAX_TRUNKS),
      };
      const joining = members.map((member, index) => ({ member, role: body[index].deviceStackRole ?? undefined }));
      // add the members with a requested role first, so that no other member gets it
      for (const { member, role } of joining.sort((a, b) => Number(!a.role) - Number(!b.role)))
        addMember(stack, member, role);
      site.network.stacks.push(stack);
      return stackRecord(snapshotOf(site), stack);
    },
  );

  rest.site.put('deviceStacks/:stackId', { permission: DeviceStacksUpdateAll, body: StackBody }, call => {
    const stack = stackOf(call);
    const { name, trunkPorts, desiredRedundancyTopology, deviceStackMembers, ...settings } = call.body;
    requireUniqueName(name, call.site.network.stacks.filter(other => other !== stack).map(stackNameOf));
    for (const { deviceId, deviceStackRole } of deviceStackMembers) {
      const member = stack.members.find(({ id }) => id === deviceId);
      if (!member) throw badRequest('The device is not a member of the stack');
      member.stackRole = deviceStackRole;
    }
    writeTrunks(stack.trunks, trunkPorts);
    const snapshot = snapshotOf(call.site);
    if (settings.isJumboFrameEnabled !== stack.isJumboFrameEnabled)
      stack.members.filter(snapshot.isUp).forEach(restart);
    Object.assign(stack, settings, { name: name === stack.defaultName ? '' : name });
    if (desiredRedundancyTopology) stack.desiredTopology = desiredRedundancyTopology;
    if (stack.desiredTopology === stack.topology)
      clearAlerts(
        call.site,
        ({ type, about }) => type === ApiAlertType.StackRedundancyTopologyMismatch && about?.stack === stack,
      );
    return stackRecord(snapshotOf(call.site), stack);
  });

  rest.site.delete('deviceStacks/:stackId', { permission: DeviceStacksDeleteAll }, call =>
    dissolveStack(call.site, stackOf(call)),
  );

  rest.site.delete('deviceStacks/:stackId', { permission: DeviceStacksDeleteAll, action: SWITCH_TO_LOCAL }, call => {
    for (const member of [...stackOf(call).members]) removeDevice(call.site, member);
  });

  rest.site.delete('deviceStacks/:stackId/:deviceId', { permission: DeviceStacksMembersDeleteAll }, call => {
    const stack = stackOf(call);
    const member = stack.members.find(({ id }) => id === call.params['deviceId']);
    if (!member) throw notFound('Member');
    if (stack.members.length <= 2) throw conflict('A stack needs at least two members');
    removeFromStack(call.site, member);
    return stackRecord(snapshotOf(call.site), stack);
  });

  rest.site.action(
    'deviceStacks/:stackId',
    ApiStackAction.AddMember,
    {
      permission: ApiSitePermission.DeviceStacksExecuteAddMember,
      body: Type.Object({ members: Type.Array(Member, { minItems: 1 }) }),
    },
    call => {
      const stack = stackOf(call);
      if (stack.members.length + call.body.members.length > MAX_MEMBERS)
        throw conflict('The stack has the maximum number of members');
      const members = call.body.members.map(({ macAddress }) => freeSwitch(call.site, macAddress));
      for (const member of members) addMember(stack, member);
      return stackRecord(snapshotOf(call.site), stack);
    },
  );

  rest.site.action(
    'deviceStacks/:stackId',
    ApiStackAction.RebootAll,
    { permission: ApiSitePermission.DeviceStacksExecuteRebootAll, body: Type.Object({ id: Type.String() }) },
    call => {
      const stack = stackOf(call);
      const snapshot = snapshotOf(call.site);
      for (const member of stack.members) if (snapshot.isUp(member)) restart(member);
      return stackRecord(snapshotOf(call.site), stack);
    },
  );

  rest.site.action(
    'deviceStacks/:stackId',
    ApiStackAction.ResetTrunkPort,
    {
      permission: ApiSitePermission.DeviceStacksExecuteResetTrunkPort,
      body: Type.Object({ trunkNumber: Type.Integer() }),
    },
    call => {
      const stack = stackOf(call);
      resetTrunk(
        call.site.network,
        stack.trunks,
        stack.members.flatMap(({ ports }) => ports),
        call.body.trunkNumber,
      );
      return stackRecord(snapshotOf(call.site), stack);
    },
  );
}

export function stackOf({ site, params }: SiteCall): Stack {
  const stack = site.network.stack(params['stackId']);
  if (!stack) throw notFound('Stack');
  return stack;
}

function freeSwitch({ network }: Site, macAddress: string | null): Device {
  const device = macAddress
    ? network.devices.find(one => one.macAddress === macAddress.toLowerCase())
    : network.devices.find(one => featuresOf(one)['switchStacking'] && !one.stack);
  if (!device) throw notFound('Device');
  if (!featuresOf(device)['switchStacking'] || device.stack) throw conflict('The device cannot join a stack');
  return device;
}

/** Adds a device to the stack, with the requested role if that is free, otherwise with the next free role. */
function addMember(stack: Stack, device: Device, role?: ApiStackRole): void {
  const free = Object.values(ApiStackRole).filter(one => !stack.members.some(({ stackRole }) => stackRole === one));
  device.stackRole = role && free.includes(role) ? role : free[0];
  device.stack = stack;
  stack.members.push(device);
  // don't restart the first member: the others need a running switch to join
  if (stack.members.length > 1) restart(device);
}

export function stackRecord(snapshot: Snapshot, stack: Stack): object {
  const members = [...stack.members].sort(
    (a, b) => Object.values(ApiStackRole).indexOf(a.stackRole!) - Object.values(ApiStackRole).indexOf(b.stackRole!),
  );
  // the conductor leads the stack; while it is offline, the next member does
  const leader = members.find(snapshot.isUp) ?? members[0];
  const isUp = snapshot.isStackUp(stack);
  const {
    ipAddress,
    subnetMask,
    defaultGateway,
    primaryDns,
    secondaryDns,
    model,
    macAddress,
    serialNumber,
    operationalState,
  } = deviceRecord(snapshot, leader) as Record<string, unknown>;
  return {
    kind: 'deviceStack',
    id: stack.id,
    name: stackNameOf(stack),
    defaultName: stack.defaultName,
    status: isUp ? 'up' : 'down',
    operationalState,
    health: snapshot.health.of(stack),
    ...(isUp
      ? { uptimeInSeconds: snapshot.uptimeOf(leader) }
      : { numberOfSecondsSinceLastCommunication: snapshot.offlineSecondsOf(leader) }),
    ipAddress,
    subnetMask,
    defaultGateway,
    primaryDns,
    secondaryDns,
    hasExpectedLoop: false,
    model,
    macAddress,
    serialNumber,
    activeAlerts: snapshot.alerts.filter(({ about }) => about?.stack === stack).map(alertRecord),
    isJumboFrameEnabled: stack.isJumboFrameEnabled,
    isRouter: stack.isRouter,
    routerDeviceId: snapshot.network.router?.id,
    desiredRedundancyTopology: stack.desiredTopology,
    activeConductorId: leader.id,
    wiredClientCount: stack.members.flatMap(snapshot.clientsOf).length,
    trunkPorts: stack.trunks.map(trunk =>
      trunkRecord(
        trunk,
        stack.members.flatMap(({ ports }) => ports),
      ),
    ),
    deviceStackMembers: members.map(device => ({
      deviceId: device.id,
      deviceStackRole: device.stackRole,
      device: deviceRecord(snapshot, device),
    })),
  };
}
