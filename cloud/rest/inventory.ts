/** Endpoints for the devices of a site, with their ports and radios. */
import Type, { type Static, type TSchema } from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiInventoryAction, ApiLedMode } from '@common/wire/devices';
import { ApiAlertType } from '@common/wire/health';
import { ApiIpAssignmentScheme } from '@common/wire/networks';
import {
  ApiPoePowerManagementMode,
  ApiPoePriority,
  ApiPortAuthenticationType,
  ApiPortMirroringDirection,
  ApiPortMirroringSource,
  ApiPortNetworkMapping,
  ApiTrunkType,
} from '@common/wire/ports';
import { ApiRadioBand, ApiRadioBandMapping } from '@common/wire/radios';
import {
  clearAlerts,
  removeDevice,
  snapshotOf,
  powerCycle,
  restart,
  setDeactivated,
  grantDeniedPower,
} from '../model/network/changes';
import {
  defaultLinkSettings,
  type Device,
  modelOf,
  nameOf,
  type Port,
  portOf,
  type Trunk,
} from '../model/network/device';
import type { Network } from '../model/network/network';
import { nowInSeconds } from '../model/alerts';
import type { Site } from '../model/sites';
import { badRequest, conflict, notFound, requireUniqueName } from '../http-error';
import { deviceRecord } from './device-record';
import { listOf, type Rest, type SiteCall } from './rest';
import { Ipv4OrEmpty, Name, OrNull, RadioChannelSettings } from './schemas';
import { oneOf } from '../validation';

/** Action that removes a device or stack from the site but keeps its configuration. */
export const SWITCH_TO_LOCAL = 'switch-to-locally-managed';

const LinkBody = {
  name: Name,
  userDeactivated: Type.Boolean(),
  shouldTrustTraffic: Type.Boolean(),
  protectedPortEnabled: Type.Boolean(),
  bpduGuardEnabled: Type.Boolean(),
  stormControlEnabled: Type.Boolean(),
  networkMapping: oneOf(ApiPortNetworkMapping),
  customMappingUntaggedWiredNetworkId: Type.Optional(OrNull(Type.String())),
  customMappingTaggedWiredNetworkIds: Type.Array(Type.String()),
};
const PortBody = Type.Object({
  ...LinkBody,
  portNumber: Type.Integer(),
  trunkNumber: Type.Optional(Type.Integer()),
  accessControlEnabled: Type.Boolean(),
  portControlType: Type.Optional(oneOf(ApiPortAuthenticationType)),
  macAuthenticationEnabled: Type.Optional(Type.Boolean()),
  usePoeSchedule: Type.Boolean(),
  poePowerManagementMode: Type.Optional(oneOf(ApiPoePowerManagementMode)),
  poePriority: Type.Optional(oneOf(ApiPoePriority)),
});
export const TrunkBody = Type.Object({ ...LinkBody, trunkNumber: Type.Integer(), trunkType: oneOf(ApiTrunkType) });

const RadioBody = Type.Object({
  isBroadcastingOfNetworksEnabled: Type.Boolean(),
  useDeviceRadioManagementConfig: Type.Boolean(),
  radioManagementBand: Type.Object({ configuration: Type.Optional(RadioChannelSettings) }),
});
const DeviceBody = Type.Object({
  name: Name,
  isRouter: Type.Optional(Type.Boolean()),
  isJumboFrameEnabled: Type.Boolean(),
  ledMode: oneOf(ApiLedMode),
  trunkPorts: Type.Array(TrunkBody),
  ethernetPorts: Type.Array(PortBody),
  wirelessNetworks: Type.Array(
    Type.Object({ isBoundToAP: Type.Boolean(), networkId: Type.String(), networkName: Type.String() }),
  ),
  isWanLoadBalancingEnabled: Type.Boolean(),
  useDeviceRadioBandMapping: Type.Boolean(),
  radioBandMapping: Type.Optional(oneOf(ApiRadioBandMapping)),
  radioManagementBands: Type.Partial(
    Type.Object({
      [ApiRadioBand.Type24Ghz]: RadioBody,
      [ApiRadioBand.Type5Ghz]: RadioBody,
      [ApiRadioBand.Type6Ghz]: RadioBody,
    }),
  ),
  portMirroringConfig: Type.Optional(
    Type.Object({
      isEnabled: Type.Boolean(),
      destinationPortNumber: Type.Optional(Type.Integer()),
      sourceType: Type.Optional(oneOf(ApiPortMirroringSource)),
      sourceNetworkId: Type.Optional(Type.String()),
      sourcePortNumbers: Type.Optional(Type.Array(Type.Integer(), { maxItems: 8 })),
      directionType: Type.Optional(oneOf(ApiPortMirroringDirection)),
    }),
  ),
  managementIpAddress: Type.Optional(
    Type.Object({
      ipAssignmentScheme: Type.Optional(oneOf(ApiIpAssignmentScheme)),
      staticIpAddress: Type.Optional(Ipv4OrEmpty),
      staticIpAddressPrefixLength: Type.Optional(Type.Integer({ minimum: 1, maximum: 32 })),
      gatewayIpAddress: Type.Optional(Ipv4OrEmpty),
      dnsIpAddress: Type.Optional(Ipv4OrEmpty),
      secondaryDnsIpAddress: Type.Optional(Ipv4OrEmpty),
    }),
  ),
  location: Type.Optional(Type.String({ maxLength: 255 })),
});

const SameId = Type.Object({ id: Type.String() });

export function inventory(rest: Rest): void {
  const { InventoryUpdateAll, InventoryDeleteAll } = ApiSitePermission;

  rest.site.get('inventory', ({ site }) => {
    const snapshot = snapshotOf(site);
    return listOf(site.network.devices.map(device => deviceRecord(snapshot, device)));
  });

  rest.site.put('inventory/:deviceId', { permission: InventoryUpdateAll, body: DeviceBody }, call => {
    const device = deviceOf(call);
    write(call.site, device, call.body);
    return deviceRecord(snapshotOf(call.site), device);
  });

  rest.site.delete(
    'inventory/:deviceId',
    { permission: InventoryDeleteAll },
    call => void (deviceOf(call).removedTime ??= nowInSeconds()),
  );

  rest.site.delete('inventory/:deviceId', { permission: InventoryDeleteAll, action: SWITCH_TO_LOCAL }, call =>
    removeDevice(call.site, deviceOf(call)),
  );

  const deviceAction = <B extends TSchema>(
    name: ApiInventoryAction,
    permission: ApiSitePermission,
    body: B,
    run: (device: Device, call: SiteCall & { body: Static<B> }) => void,
  ) =>
    rest.site.action('inventory/:deviceId', name, { permission, body }, call => {
      const device = deviceOf(call);
      run(device, call);
      return deviceRecord(snapshotOf(call.site), device);
    });

  deviceAction(ApiInventoryAction.Reboot, ApiSitePermission.InventoryExecuteReboot, SameId, (device, { site }) => {
    if (!snapshotOf(site).isUp(device)) throw conflict('The device is offline');
    restart(device);
  });

  deviceAction(
    ApiInventoryAction.ActivateLocatorLED,
    ApiSitePermission.InventoryExecuteLocate,
    SameId,
    device => void (device.locatorTime = nowInSeconds()),
  );

  deviceAction(
    ApiInventoryAction.DeactivateLocatorLED,
    ApiSitePermission.InventoryExecuteLocate,
    SameId,
    device => void (device.locatorTime = undefined),
  );

  deviceAction(
    ApiInventoryAction.PowerCyclePort,
    ApiSitePermission.InventoryExecutePowerCyclePort,
    Type.Object({ portNumber: Type.Integer() }),
    (device, { body }) => {
      const port = portOf(device, body.portNumber);
      if (!port) throw notFound('Port');
      if (!port.hasPoe) throw badRequest('The port has no PoE');
      powerCycle(port);
    },
  );

  deviceAction(
    ApiInventoryAction.ResetTrunkPort,
    ApiSitePermission.InventoryExecuteResetTrunkPort,
    Type.Object({ trunkNumber: Type.Integer() }),
    (device, { body, site }) => resetTrunk(site.network, device.trunks, device.ports, body.trunkNumber),
  );

  deviceAction(
    ApiInventoryAction.SetUplinkConnectionType,
    ApiSitePermission.InventoryExecuteSetUplinkConnectionType,
    SameId,
    (device, { site }) =>
      clearAlerts(
        site,
        ({ type, about }) => type === ApiAlertType.UplinkTypeChanged && !!about?.devices?.includes(device),
      ),
  );
}

export function deviceOf({ site, params }: SiteCall): Device {
  const device = site.network.device(params['deviceId']);
  if (!device) throw notFound('Device');
  return device;
}

/** Resets a link aggregation to its defaults and releases its ports. */
export function resetTrunk({ management }: Network, trunks: Trunk[], ports: Port[], number: number): void {
  const trunk = trunks.find(one => one.number === number);
  if (!trunk) throw notFound('Link aggregation');
  trunk.type = ApiTrunkType.Static;
  trunk.settings = defaultLinkSettings(management.id);
  for (const port of ports) if (port.trunkNumber === number) port.trunkNumber = undefined;
}

export function writeTrunks(trunks: Trunk[], bodies: Static<typeof TrunkBody>[]): void {
  for (const { trunkNumber, trunkType, ...settings } of bodies) {
    const trunk = trunks.find(({ number }) => number === trunkNumber);
    if (!trunk) throw badRequest(`Unknown link aggregation ${trunkNumber}`);
    Object.assign(trunk, { type: trunkType, settings });
  }
}

function write(site: Site, device: Device, body: Static<typeof DeviceBody>): void {
  const {
    ethernetPorts,
    trunkPorts,
    wirelessNetworks,
    radioManagementBands,
    portMirroringConfig,
    isRouter,
    ...settings
  } = body;
  requireUniqueName(body.name, site.network.devices.filter(other => other !== device).map(nameOf));
  const isRestarting = needsRestart(device, body) && snapshotOf(site).isUp(device);
  writePorts(site, device, ethernetPorts);
  // link aggregations of a stack are configured on the stack
  if (!device.stack) writeTrunks(device.trunks, trunkPorts);
  Object.assign(device.settings, settings);
  if (body.name === device.serialNumber) device.settings.name = '';
  if (isRouter !== undefined) device.settings.isRouter = isRouter;
  if (portMirroringConfig) device.settings.portMirroring = portMirroringConfig;
  for (const { networkId, isBoundToAP } of wirelessNetworks)
    device.settings.unboundNetworkIds[isBoundToAP ? 'delete' : 'add'](networkId);
  for (const [band, { radioManagementBand, ...radio }] of Object.entries(radioManagementBands))
    device.settings.radios[band as ApiRadioBand] = { ...radio, configuration: radioManagementBand.configuration };
  if (isRestarting) restart(device);
}

/** Whether the change restarts the device. The application warns the user in the same cases. */
function needsRestart(
  device: Device,
  { isJumboFrameEnabled, managementIpAddress }: Static<typeof DeviceBody>,
): boolean {
  if (isJumboFrameEnabled !== device.settings.isJumboFrameEnabled) return true;
  const address = (settings: typeof managementIpAddress) =>
    settings?.ipAssignmentScheme === ApiIpAssignmentScheme.Static ? Object.values(settings).join() : '';
  return !!modelOf(device).wifi && address(managementIpAddress) !== address(device.settings.managementIpAddress);
}

function writePorts(site: Site, device: Device, bodies: Static<typeof PortBody>[]): void {
  const { portsPerTrunkCount = 0 } = modelOf(device).ports;
  const count = (trunk: number) => bodies.filter(({ trunkNumber }) => trunkNumber === trunk).length;
  for (const { portNumber, trunkNumber, userDeactivated } of bodies) {
    const port = portOf(device, portNumber);
    if (!port) throw badRequest(`Unknown port ${portNumber}`);
    if (userDeactivated && port === device.uplink) throw conflict("The uplink port can't be deactivated");
    if (trunkNumber && count(trunkNumber) > portsPerTrunkCount)
      throw conflict('The link aggregation has too many ports');
  }
  for (const { portNumber, trunkNumber, userDeactivated, ...settings } of bodies) {
    const port = portOf(device, portNumber)!;
    port.trunkNumber = trunkNumber;
    port.settings = { ...port.settings, customMappingUntaggedWiredNetworkId: undefined, ...settings };
    setDeactivated(site, port, userDeactivated);
  }
  grantDeniedPower(site, device);
}
