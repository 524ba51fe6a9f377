import { DEVICE_MODELS, type DeviceModelData } from '@common/wire/device-models';
import {
  ApiDeviceModel,
  ApiDeviceType,
  ApiLedMode,
  type ApiStackRole,
  type ApiStackTopology,
} from '@common/wire/devices';
import {
  ApiPoePowerManagementMode,
  ApiPoePriority,
  type ApiPortAuthenticationType,
  type ApiPortMirroringDirection,
  type ApiPortMirroringSource,
  ApiPortNetworkMapping,
  type ApiPortSpeed,
  ApiTrunkType,
} from '@common/wire/ports';
import type { ApiChannelWidth, ApiRadioBand, ApiRadioBandMapping, ApiTxPowerConfigLevel } from '@common/wire/radios';
import type { ApiIpAssignmentScheme } from '@common/wire/networks';

/** User settings of a port or link aggregation. */
export interface LinkSettings {
  /** Empty: the port is shown by its number. */
  name: string;
  userDeactivated: boolean;
  shouldTrustTraffic: boolean;
  protectedPortEnabled: boolean;
  bpduGuardEnabled: boolean;
  stormControlEnabled: boolean;
  /** How networks are assigned to the port. The simulated cloud uses the next two fields for every value. */
  networkMapping: ApiPortNetworkMapping;
  customMappingUntaggedWiredNetworkId?: string | null;
  customMappingTaggedWiredNetworkIds: string[];
}

export interface PortSettings extends LinkSettings {
  accessControlEnabled: boolean;
  portControlType?: ApiPortAuthenticationType;
  macAuthenticationEnabled?: boolean;
  usePoeSchedule: boolean;
  poePowerManagementMode: ApiPoePowerManagementMode;
  poePriority: ApiPoePriority;
}

export interface Port {
  readonly device: Device;
  readonly number: number;
  readonly speed: ApiPortSpeed;
  readonly isFibre: boolean;
  readonly hasPoe: boolean;
  settings: PortSettings;
  trunkNumber?: number;
  /** The port at the other end of the cable, if the cable leads to another device of the site. */
  peer?: Port;
  transceiver?: { support: string; vendor: string; type: string; sku: string; serialNumber: string };
  /** A problem that the device detected on the port. */
  detection?: 'loop' | 'flapping' | 'bpduGuard';
  /** When the user last power-cycled the port. */
  powerCycledTime?: number;
  /** When the user deactivated the port. */
  deactivatedTime?: number;
}

export interface Trunk {
  readonly number: number;
  type: ApiTrunkType;
  settings: LinkSettings;
}

export interface RadioSettings {
  channelWidth?: ApiChannelWidth;
  channels: number[];
  minTxPower?: ApiTxPowerConfigLevel;
  maxTxPower?: ApiTxPowerConfigLevel;
}

export interface DeviceSettings {
  /** Set by the user. Empty: the device is shown by its default name. */
  name: string;
  isRouter: boolean;
  isJumboFrameEnabled: boolean;
  ledMode: ApiLedMode;
  isWanLoadBalancingEnabled: boolean;
  useDeviceRadioBandMapping: boolean;
  radioBandMapping?: ApiRadioBandMapping;
  /** Settings by radio band. Bands without an entry use the settings of the site. */
  radios: Partial<
    Record<
      ApiRadioBand,
      {
        isBroadcastingOfNetworksEnabled: boolean;
        useDeviceRadioManagementConfig: boolean;
        configuration?: RadioSettings;
      }
    >
  >;
  /** Wireless networks that this device doesn't broadcast. */
  unboundNetworkIds: Set<string>;
  portMirroring?: {
    isEnabled: boolean;
    destinationPortNumber?: number;
    sourceType?: ApiPortMirroringSource;
    sourceNetworkId?: string;
    sourcePortNumbers?: number[];
    directionType?: ApiPortMirroringDirection;
  };
  managementIpAddress?: {
    ipAssignmentScheme?: ApiIpAssignmentScheme;
    staticIpAddress?: string;
    staticIpAddressPrefixLength?: number;
    gatewayIpAddress?: string;
    dnsIpAddress?: string;
    secondaryDnsIpAddress?: string;
  };
  location: string;
}

export interface Device {
  readonly id: string;
  readonly seed: number;
  readonly model: ApiDeviceModel;
  readonly macAddress: string;
  readonly bleMacAddress: string;
  readonly serialNumber: string;
  ipAddress: string;
  /** Whether this is the device that connects the site to the internet. */
  isSiteGateway: boolean;
  settings: DeviceSettings;
  ports: Port[];
  trunks: Trunk[];
  stack?: Stack;
  stackRole?: ApiStackRole;
  /** The port that leads towards the internet. */
  uplink?: Port;
  /** The wireless connection to the parent device, instead of a cable. */
  mesh?: { parent: Device; band: ApiRadioBand; snrInDb: number };
  /** When the device last started. */
  startedTime: number;
  locatorTime?: number;
  /** When the user removed the device. It is reset first, then it leaves the site. */
  removedTime?: number;
}

export interface Stack {
  readonly id: string;
  name: string;
  readonly defaultName: string;
  members: Device[];
  desiredTopology: ApiStackTopology;
  /** The actual cabling of the members. */
  topology: ApiStackTopology;
  isJumboFrameEnabled: boolean;
  isRouter: boolean;
  trunks: Trunk[];
}

export const nameOf = (device: Device) => device.settings.name || device.serialNumber;
export const stackNameOf = (stack: Stack) => stack.name || stack.defaultName;
export const portOf = (device: Device, number: number) => device.ports.find(port => port.number === number);
/** Returns the settings that apply to a port: those of its link aggregation, if it belongs to one. */
export const linkSettingsOf = ({ device, trunkNumber, settings }: Port): LinkSettings =>
  (device.stack ?? device).trunks.find(({ number }) => number === trunkNumber)?.settings ?? settings;
/** Whether the port receives the mirrored traffic of other ports. */
export const isMirrorPort = ({ device, number }: Port) =>
  !!device.settings.portMirroring?.isEnabled && device.settings.portMirroring.destinationPortNumber === number;
/** Returns the next device towards the internet. */
export const parentOf = (device: Device) => device.mesh?.parent ?? device.uplink?.peer?.device;

/** Returns the data of the device's model. Models that the application doesn't know count as an access point. */
export const modelOf = ({ model }: Pick<Device, 'model'>): DeviceModelData =>
  DEVICE_MODELS[model] ?? DEVICE_MODELS[ApiDeviceModel.VA62]!;

export function defaultLinkSettings(untaggedNetworkId?: string, taggedNetworkIds: string[] = []): LinkSettings {
  return {
    name: '',
    userDeactivated: false,
    shouldTrustTraffic: false,
    protectedPortEnabled: false,
    bpduGuardEnabled: false,
    stormControlEnabled: false,
    networkMapping: ApiPortNetworkMapping.Custom,
    customMappingUntaggedWiredNetworkId: untaggedNetworkId,
    customMappingTaggedWiredNetworkIds: taggedNetworkIds,
  };
}

export function portsOf(device: Device, untaggedNetworkId: string): Port[] {
  const { ports, portSpeed, uplinkSpeed = portSpeed, poe } = modelOf(device);
  const { firstPortNumber, ethernetPortsCount, xgtPortsCount = 0, sfpPortsCount = 0 } = ports;
  return Array.from({ length: ethernetPortsCount + xgtPortsCount + sfpPortsCount }, (_, index) => {
    const number = firstPortNumber + index;
    const isUplink = index >= ethernetPortsCount;
    return {
      device,
      number,
      speed: isUplink ? uplinkSpeed : portSpeed,
      isFibre: index >= ethernetPortsCount + xgtPortsCount,
      hasPoe: !!poe && !isUplink && (poe.portNumbers?.includes(number) ?? true),
      settings: {
        ...defaultLinkSettings(untaggedNetworkId),
        accessControlEnabled: false,
        usePoeSchedule: false,
        poePowerManagementMode: ApiPoePowerManagementMode.UsageBased,
        poePriority: ApiPoePriority.Low,
      },
    };
  });
}

export const trunksOf = (untaggedNetworkId: string, count = 0): Trunk[] =>
  Array.from({ length: count }, (_, index) => ({
    number: index + 1,
    type: ApiTrunkType.Static,
    settings: defaultLinkSettings(untaggedNetworkId),
  }));

/** Returns which features a device supports, by the names that the application uses. */
export function featuresOf(device: Device): Record<string, boolean> {
  const { type, series, wifi, isOutdoor, ports, poe } = modelOf(device);
  const isSwitch = type === ApiDeviceType.Switch;
  const isGateway = type === ApiDeviceType.Gateway;
  const isManaged = isSwitch && series !== 'Brevan';
  const hasWideBand = (wifi?.bands.length ?? 0) > 2;
  return {
    advancedGateway: isGateway,
    gatewayOnly: isGateway,
    gatewayRoleSupport: isGateway || (!!wifi && !isOutdoor),
    wireless: !!wifi,
    wifi6E: hasWideBand,
    radioBandMapping: hasWideBand && wifi!.radios < wifi!.bands.length,
    switching: isSwitch || isGateway,
    switchStacking: series === 'Wendor',
    linkAggregation: isSwitch && !!ports.trunkPortsCount,
    jumboFrame: isSwitch,
    staticRouting: isManaged,
    localManagement: isSwitch,
    portMirroring: isSwitch,
    cableTest: isManaged,
    voiceNetwork: isSwitch,
    stormControl: isManaged,
    protectedPort: isManaged,
    bpduGuard: isManaged,
    networkSecurityProtections: isManaged,
    wiredNetworkAcl: isManaged || isGateway,
    wiredPortBasedAuthentication: isManaged,
    wiredClientBasedAuthentication: series === 'Wendor',
    taggedManagementNetwork: !isGateway,
    networkDiagnostics: true,
    discoverableThroughBle: !isSwitch,
    ledMode: !isGateway,
    radiusNasIdentifier: !!wifi,
    radiusNasIpAddress: !!wifi,
    poe: !!poe,
  };
}
