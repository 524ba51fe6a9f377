/** The devices of a site, with their ports and radios. */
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
  ApiTrunkType,
} from '@common/wire/ports';
import { ApiRadioBand, ApiRadioBandMapping } from '@common/wire/radios';
import { clear, detach, momentOf, powerCycle, restart, setDeactivated, sharePower } from '../model/network/changes';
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
import { badRequest, conflict, notFound, refuseTaken } from '../refusal';
import { deviceRecord } from './device-record';
import { listOf, type Rest, type SiteCall } from './rest';
import { Ipv4OrEmpty, Name, OrNull, RadioChannelSettings } from './schemas';
import { wordOf } from '../checked';

/** Action that removes a device or stack from the site but keeps its configuration. */
export const LEAVE = 'switch-to-locally-managed';

const LinkBody = {
  name: Name,
  userDeactivated: Type.Boolean(),
  shouldTrustTraffic: Type.Boolean(),
  protectedPortEnabled: Type.Boolean(),
  bpduGuardEnabled: Type.Boolean(),
  stormControlEnabled: Type.Boolean(),
  networkMapping: Type.Literal('custom'),
  customMappingUntaggedWiredNetworkId: Type.Optional(OrNull(Type.String())),
  customMappingTaggedWiredNetworkIds: Type.Array(Type.String()),
};
const PortBody = Type.Object({
  ...LinkBody,
  portNumber: Type.Integer(),
  trunkNumber: Type.Optional(Type.Integer()),
  accessControlEnabled: Type.Boolean(),
  portControlType: Type.Optional(wordOf(ApiPortAuthenticationType)),
  macAuthenticationEnabled: Type.Optional(Type.Boolean()),
  usePoeSchedule: Type.Boolean(),
  poePowerManagementMode: Type.Optional(wordOf(ApiPoePowerManagementMode)),
  poePriority: Type.Optional(wordOf(ApiPoePriority)),
});
export const TrunkBody = Type.Object({ ...LinkBody, trunkNumber: Type.Integer(), trunkType: wordOf(ApiTrunkType) });

const RadioBody = Type.Object({
  isBroadcastingOfNetworksEnabled: Type.Boolean(),
  useDeviceRadioManagementConfig: Type.Boolean(),
  radioManagementBand: Type.Object({ configuration: Type.Optional(RadioChannelSettings) }),
});
const DeviceBody = Type.Object({
  name: Name,
  isRouter: Type.Optional(Type.Boolean()),
  isJumboFrameEnabled: Type.Boolean(),
  ledMode: wordOf(ApiLedMode),
  trunkPorts: Type.Array(TrunkBody),
  ethernetPorts: Type.Array(PortBody),
  wirelessNetworks: Type.Array(
    Type.Object({ isBoundToAP: Type.Boolean(), networkId: Type.String(), networkName: Type.String() }),
  ),
  isWanLoadBalancingEnabled: Type.Boolean(),
  useDeviceRadioBandMapping: Type.Boolean(),
  radioBandMapping: Type.Optional(wordOf(ApiRadioBandMapping)),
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
      sourceType: Type.Optional(wordOf(ApiPortMirroringSource)),
      sourceNetworkId: Type.Optional(Type.String()),
      sourcePortNumbers: Type.Optional(Type.Array(Type.Integer(), { maxItems: 8 })),
      directionType: Type.Optional(wordOf(ApiPortMirroringDirection)),
    }),
  ),
  managementIpAddress: Type.Optional(
    Type.Object({
      ipAssignmentScheme: Type.Optional(wordOf(ApiIpAssignmentScheme)),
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
    const moment = momentOf(site);
    return listOf(site.network.devices.map(device => deviceRecord(moment, device)));
  });

  rest.site.put('inventory/:deviceId', { may: InventoryUpdateAll, body: DeviceBody }, call => {
    const device = deviceOf(call);
    write(call.site, device, call.body);
    return deviceRecord(momentOf(call.site), device);
  });

  rest.site.delete(
    'inventory/:deviceId',
    { may: InventoryDeleteAll },
    call => void (deviceOf(call).removedTime ??= nowInSeconds()),
  );

  rest.site.delete('inventory/:deviceId', { may: InventoryDeleteAll, action: LEAVE }, call =>
    detach(call.site, deviceOf(call)),
  );

  const act = <B extends TSchema>(
    name: ApiInventoryAction,
    may: ApiSitePermission,
    body: B,
    run: (device: Device, call: SiteCall & { body: Static<B> }) => void,
  ) =>
    rest.site.action('inventory/:deviceId', name, { may, body }, call => {
      const device = deviceOf(call);
      run(device, call);
      return deviceRecord(momentOf(call.site), device);
    });

  act(ApiInventoryAction.Reboot, ApiSitePermission.InventoryExecuteReboot, SameId, (device, { site }) => {
    if (!momentOf(site).isUp(device)) throw conflict('The device is offline');
    restart(device);
  });

  act(
    ApiInventoryAction.ActivateLocatorLED,
    ApiSitePermission.InventoryExecuteLocate,
    SameId,
    device => void (device.locatorTime = nowInSeconds()),
  );

  act(
    ApiInventoryAction.DeactivateLocatorLED,
    ApiSitePermission.InventoryExecuteLocate,
    SameId,
    device => void (device.locatorTime = undefined),
  );

  act(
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

  act(
    ApiInventoryAction.ResetTrunkPort,
    ApiSitePermission.InventoryExecuteResetTrunkPort,
    Type.Object({ trunkNumber: Type.Integer() }),
    (device, { body, site }) => resetTrunk(site.network, device.trunks, device.ports, body.trunkNumber),
  );

  act(
    ApiInventoryAction.SetUplinkConnectionType,
    ApiSitePermission.InventoryExecuteSetUplinkConnectionType,
    SameId,
    (device, { site }) =>
      clear(site, ({ type, about }) => type === ApiAlertType.UplinkTypeChanged && !!about?.devices?.includes(device)),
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
  refuseTaken(body.name, site.network.devices.filter(other => other !== device).map(nameOf));
  const isRestarting = needsRestart(device, body) && momentOf(site).isUp(device);
  writePorts(site, device, ethernetPorts);
  // link aggregations of a stack are configured on the stack
  if (!device.stack) writeTrunks(device.trunks, trunkPorts);
  Object.assign(device.settings, settings);
  if (body.name === device.serialNumber) device.settings.name = '';
  if (isRouter !== undefined) device.settings.isRouter = isRouter;
  if (portMirroringConfig) device.settings.portMirroring = portMirroringConfig;
  for (const { networkId, isBoundToAP } of wirelessNetworks)
    device.settings.silentNetworkIds[isBoundToAP ? 'delete' : 'add'](networkId);
  for (const [band, { radioManagementBand, ...radio }] of Object.entries(radioManagementBands))
    device.settings.radios[band as ApiRadioBand] = { ...radio, configuration: radioManagementBand.configuration };
  if (isRestarting) restart(device);
}

/** The application warns the user about the same restarts. */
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
  sharePower(site, device);
}
