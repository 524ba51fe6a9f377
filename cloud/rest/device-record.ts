import { ApiDeviceRole, ApiDeviceType, ApiSignalQuality } from '@common/wire/devices';
import { ApiNetworkPersonality } from '@common/wire/networks';
import { ApiDuplex, ApiPoeClass, ApiPoePseHardwareStatus, ApiPoePseStatus, ApiPoeType } from '@common/wire/ports';
import { ApiChannelWidth, ApiRadioBand, ApiTxPowerConfigLevel } from '@common/wire/radios';
import { alertRecord } from '../model/alerts';
import { seededRandom, smoothRandom } from '../model/network/random';
import {
  type Device,
  featuresOf,
  isMirrorPort,
  modelOf,
  nameOf,
  parentOf,
  type Port,
  type Trunk,
} from '../model/network/device';
import type { Snapshot } from '../model/network/snapshot';
import { addressOf, type Wan } from '../model/network/network';
import { selectedBandsOf } from '../model/network/networks';
import { withoutSecrets } from './secrets';

const { Type24Ghz, Type5Ghz, Type6Ghz } = ApiRadioBand;

/** Channels by band and width, limited to those that are allowed in all countries. */
const CHANNELS: Record<ApiRadioBand, Partial<Record<ApiChannelWidth, number[]>>> = {
  [Type24Ghz]: {
    [ApiChannelWidth.Type20Mhz]: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11],
    [ApiChannelWidth.Type40Mhz]: [1, 6, 11],
  },
  [Type5Ghz]: {
    [ApiChannelWidth.Type20Mhz]: [36, 40, 44, 48, 52, 56, 60, 64, 100, 104, 108, 112, 116, 120, 124, 128],
    [ApiChannelWidth.Type40Mhz]: [36, 44, 52, 60, 100, 108, 116, 124],
    [ApiChannelWidth.Type80Mhz]: [36, 52, 100, 116],
    [ApiChannelWidth.Type160Mhz]: [36, 100],
  },
  [Type6Ghz]: { [ApiChannelWidth.Type80Mhz]: [1, 17, 33, 49, 65, 81], [ApiChannelWidth.Type160Mhz]: [1, 33, 65] },
};

/** Returns the fields of a port that the VLAN mappings and the PoE schedule have in common. */
export const neighbourRecord = (port: Port) => ({
  portNumber: port.number,
  directlyConnectedDeviceId: port.peer?.device.id,
  directlyConnectedDeviceMacAddress: port.peer?.device.macAddress,
  directlyConnectedDeviceModel: port.peer?.device.model,
  isUplink: port === port.device.uplink,
  memberOfTrunkNumber: port.trunkNumber,
});

export const availableChannels = (band: ApiRadioBand) =>
  Object.entries(CHANNELS[band]).map(([channelWidth, channels]) => ({ channelWidth, channels }));

const MAX_POWER: Record<ApiRadioBand, number> = { [Type24Ghz]: 20, [Type5Ghz]: 27, [Type6Ghz]: 24 };

const POE_CLASSES = [
  ApiPoeClass.Type8023AfClass1,
  ApiPoeClass.Type8023AfClass2,
  ApiPoeClass.Type8023AfClass3,
  ApiPoeClass.Type8023AtClass4,
  ApiPoeClass.Type8023BtClass5,
  ApiPoeClass.Type8023BtClass6,
  ApiPoeClass.Type8023BtClass7,
  ApiPoeClass.Type8023BtClass8,
];
const HIGHEST_CLASS: Record<ApiPoeType, ApiPoeClass> = {
  [ApiPoeType.Poe]: ApiPoeClass.Type8023AfClass3,
  [ApiPoeType.PoePlus]: ApiPoeClass.Type8023AtClass4,
  [ApiPoeType.PoePlusPlus]: ApiPoeClass.Type8023BtClass8,
  [ApiPoeType.Unknown]: ApiPoeClass.Unknown,
};

/** Returns the record of a device, which the responses about inventory, stacks, topology and WANs share. */
export function deviceRecord(snapshot: Snapshot, device: Device): object {
  const { network, health } = snapshot;
  const { currentVersion, previousVersion } = snapshot.site.maintenance;
  const { type, poe, wifi } = modelOf(device);
  const { settings, stack } = device;
  const isUp = snapshot.isUp(device);
  const wan = device.isSiteGateway ? network.wans.find(snapshot.isWanUp) : undefined;
  const scope = network.management.settings.dhcpScope;
  const gateway = network.gateway?.ipAddress ?? scope?.network?.replace(/0$/, '1');
  return {
    kind: 'inventory',
    id: device.id,
    macAddress: device.macAddress,
    bleMacAddress: type === ApiDeviceType.Switch ? undefined : device.bleMacAddress,
    serialNumber: device.serialNumber,
    sku: `${device.model}-EU`,
    model: device.model,
    deviceType: type,
    deviceRole: device.isSiteGateway ? ApiDeviceRole.Gateway : ApiDeviceRole.AccessPoint,
    deviceStackRole: device.stackRole,
    deviceStackId: stack?.id,
    capabilities: featuresOf(device),

    status: snapshot.statusOf(device),
    operationalState: snapshot.stateOf(device),
    health: health.of(device),
    healthConditions: health.conditionsOf(device),
    ...(isUp
      ? { uptimeInSeconds: snapshot.uptimeOf(device) }
      : { numberOfSecondsSinceLastCommunication: snapshot.offlineSecondsOf(device) }),
    isUpToDate: snapshot.isUpToDate(device),
    deviceSoftwareVersion: snapshot.isUpToDate(device) ? currentVersion : previousVersion,
    activeAlerts: snapshot.alerts
      .filter(({ about }) => !about?.stack && about?.devices?.includes(device))
      .map(alertRecord),
    hasExpectedLoop: false,

    ...(wan
      ? {
          ...wanAddressRecord(wan),
          ipAssignmentScheme: wan.settings.ipAssignmentScheme,
          gatewayLocalNetworkIpV4Address: scope?.network?.replace(/\d+$/, device.ipAddress.replace(/.*\./, '')),
          gatewayLocalNetworkIpV4SubnetMask: scope?.netmask,
        }
      : {
          ipAddress: device.ipAddress,
          subnetMask: scope?.netmask ?? '255.255.255.0',
          defaultGateway: gateway,
          primaryDns: '9.9.9.9',
          secondaryDns: '149.112.112.112',
          ipAssignmentScheme: settings.managementIpAddress?.ipAssignmentScheme,
        }),
    canReserveIpAddress: !device.isSiteGateway && !!network.gateway,
    parentId: device.mesh?.parent.id,
    uplinkSummary: uplinkSummary(device),
    groupedWiredClientsCount: snapshot.clientsOf(device).filter(({ port }) => port).length,

    inputPowerSource: snapshot.powerSourceOf(device),
    isUnderpowered: snapshot.isUnderpowered(device),
    ...(poe && {
      poePseNominalPowerInWatts: poe.budgetInWatts,
      poePseConsumedPowerInMilliWatts: device.ports.reduce(
        (sum, port) => sum + (snapshot.powerOf(port)?.provided ?? 0),
        0,
      ),
    }),

    isLocatorLedActive: snapshot.isLocatorOn(device),
    ...(type === ApiDeviceType.Switch && {
      stpBridgePriority: network.bridgePriorityOf(device),
      isStpRootBridge: network.rootBridge === device,
      location: settings.location,
    }),
    ...(wifi && {
      radioManagementBands: radioSettings(snapshot, device),
      radios: isUp ? snapshot.bandsOf(device).map(band => radioRecord(snapshot, device, band)) : [],
    }),

    ethernetPorts: device.ports.map(port => portRecord(snapshot, port)),
    trunkPorts: device.trunks.map(trunk => trunkRecord(trunk, device.ports)),

    name: nameOf(device),
    defaultName: device.serialNumber,
    isRouter: settings.isRouter,
    routerDeviceId: network.router?.id,
    isJumboFrameEnabled: settings.isJumboFrameEnabled,
    ledMode: settings.ledMode,
    managementIpAddress: device.isSiteGateway
      ? undefined
      : (settings.managementIpAddress ?? { ipAssignmentScheme: 'dhcp' }),
    wirelessNetworks:
      wifi &&
      network.wireless.map(wireless => ({
        networkId: wireless.id,
        networkName: wireless.settings.networkName,
        isBoundToAP: !settings.unboundNetworkIds.has(wireless.id),
        enabledRadioBands: selectedBandsOf(wireless),
      })),
    portMirroringConfig: type === ApiDeviceType.Switch ? (settings.portMirroring ?? { isEnabled: false }) : undefined,
    isWanLoadBalancingEnabled: settings.isWanLoadBalancingEnabled,
    useDeviceRadioBandMapping: settings.useDeviceRadioBandMapping,
    radioBandMapping: settings.radioBandMapping,
    globalRadioBandMapping: wifi && network.radioBandMapping,
  };
}

function wanAddressRecord(wan: Wan): object {
  const { ipAddress, netmask, ipGateway, primaryDns, secondaryDns } = addressOf(wan);
  return { ipAddress, subnetMask: netmask, defaultGateway: ipGateway, primaryDns, secondaryDns };
}

function uplinkSummary(device: Device): object | undefined {
  const parent = parentOf(device);
  if (!parent) return undefined;
  const { mesh } = device;
  return {
    id: parent.id,
    stackId: parent.stack?.id,
    ipAddress: parent.ipAddress,
    macAddress: parent.macAddress,
    name: nameOf(parent),
    ...(mesh && { snrInDb: mesh.snrInDb, radioBand: mesh.band, signalQuality: signalQuality(mesh.snrInDb) }),
  };
}

export const signalQuality = (snr: number) =>
  snr >= 20 ? ApiSignalQuality.Good : snr >= 12 ? ApiSignalQuality.Fair : ApiSignalQuality.Poor;

function radioSettings(snapshot: Snapshot, device: Device): object {
  const { network } = snapshot;
  return Object.fromEntries(
    modelOf(device).wifi!.bands.map(band => {
      const ownSettings = device.settings.radios[band];
      return [
        band,
        {
          isBroadcastingOfNetworksEnabled: ownSettings?.isBroadcastingOfNetworksEnabled ?? true,
          isRadioBandInUse: network.wireless.some(({ id }) => snapshot.isBroadcast(device, id, band)),
          useDeviceRadioManagementConfig: ownSettings?.useDeviceRadioManagementConfig ?? false,
          radioManagementBand: {
            configuration: ownSettings?.configuration ?? network.radios[band],
            drtAvailableChannels: availableChannels(band),
          },
        },
      ];
    }),
  );
}

function radioRecord(snapshot: Snapshot, device: Device, band: ApiRadioBand): object {
  const ownSettings = device.settings.radios[band];
  const {
    channelWidth,
    channels,
    minTxPower = ApiTxPowerConfigLevel.Type6Dbm,
    maxTxPower = ApiTxPowerConfigLevel.RegulatoryMax,
  } = (ownSettings?.useDeviceRadioManagementConfig && ownSettings.configuration) || snapshot.network.radios[band];
  // the level "regulatoryMax" is not a number
  const [lowest, highest] = [minTxPower, maxTxPower].map(level =>
    Math.min(parseInt(level) || MAX_POWER[band], MAX_POWER[band]),
  );
  const clients = snapshot.clientsOf(device).filter(({ radio }) => radio?.band === band).length;
  const seed = device.seed + band.length + MAX_POWER[band];
  return {
    id: `${device.id}-${band}`,
    band,
    utilizationPercent: Math.min(95, Math.round(4 + 3 * clients + 12 * smoothRandom(seed, snapshot.activityTime, 60))),
    channel: channels[Math.floor(seededRandom(seed) * channels.length)],
    channelWidth,
    wirelessClientsCount: clients,
    txPowerEirpInDbm: Math.max(lowest, highest - 3 * Math.floor(seededRandom(seed, 1) * 3)),
    regulatoryMaxTxPowerEirpInDbm: MAX_POWER[band],
  };
}

function portRecord(snapshot: Snapshot, port: Port): object {
  const { network } = snapshot;
  const { device, settings } = port;
  const { type, series, poe } = modelOf(device);
  const wan = network.wanOn(port);
  const isLinkUp = snapshot.isLinkUp(port);
  const power = snapshot.powerOf(port);
  const isSwitch = type === ApiDeviceType.Switch;
  const isUplink = isUplinkOf(port);
  const rate = snapshot.flowThrough(port, snapshot.rateOf);
  const volume = snapshot.flowThrough(port, snapshot.volumeOf);
  return {
    kind: 'ethernetPort',
    portNumber: port.number,
    faceplatePortNumber: port.number,
    trunkNumber: port.trunkNumber,
    personality: wan ? ApiNetworkPersonality.Wan : ApiNetworkPersonality.Lan,
    isSfp: port.isFibre,
    maxSpeed: port.speed,
    capabilities: {
      editableNetworkMapping: !wan && !(type === ApiDeviceType.AccessPoint && isUplink),
      editableManagementVlanMapping: isSwitch && isUplink,
      editablePoeSchedule: port.hasPoe,
      editablePoePowerManagement: port.hasPoe && series === 'Wendor',
      canBeDisabled: isSwitch && !isUplink,
      cableTest: isSwitch && series !== 'Brevan' && !port.isFibre,
      wan: type === ApiDeviceType.Gateway && !port.peer,
    },
    ...settings,

    isLinkUp,
    ...(isLinkUp && {
      speed: snapshot.speedOf(port),
      duplex: ApiDuplex.Full,
      downstreamThroughputInBitsPerSecond: rate.down,
      upstreamThroughputInBitsPerSecond: rate.up,
    }),
    health: snapshot.health.ofPort(port),
    downstreamDataTransferredInBytes: volume.down,
    upstreamDataTransferredInBytes: volume.up,
    isVoiceClientConnected: snapshot.clientsOn(port).some(({ isPhone }) => isPhone),
    isUplink,
    ...linkedDevice(port),
    isLoopDetected: port.detection === 'loop',
    isLinkFlappingDetected: port.detection === 'flapping',
    isBpduGuardDetected: port.detection === 'bpduGuard',
    isDestinationMirroringPort: isMirrorPort(port),
    scheduleDeactivated: snapshot.isScheduledOff(port),

    isPoeSupported: port.hasPoe,
    ...(port.hasPoe && {
      isProvidingPower: !!power,
      isPowerCycling: snapshot.isPowerCycling(port),
      supportedPoeType: poe!.type,
      supportedPoeClass: HIGHEST_CLASS[poe!.type],
      ...(power && {
        powerProvidedInMilliwatts: power.provided,
        powerRequestedInMilliwatts: power.requested,
        negotiatedPoeClass: POE_CLASSES[power.powerClass - 1],
      }),
      poePseStatus: snapshot.isFaulty(port)
        ? ApiPoePseStatus.Fault
        : power
          ? ApiPoePseStatus.DeliveringPower
          : ApiPoePseStatus.Searching,
      poePseHardwareStatus: snapshot.isDenied(port)
        ? ApiPoePseHardwareStatus.OffDenied
        : power
          ? ApiPoePseHardwareStatus.OnRegular
          : ApiPoePseHardwareStatus.IsDuringDetect,
    }),
    ...(port.transceiver && {
      sfpSupportLevel: port.transceiver.support,
      sfpVendor: port.transceiver.vendor,
      sfpType: port.transceiver.type,
      sfpSku: port.transceiver.sku,
      sfpSerialNumber: port.transceiver.serialNumber,
    }),
    wan: wan && wanRecord(snapshot, wan),
  };
}

/** Whether the port is an uplink. Ports between members of the same stack don't count. */
const isUplinkOf = (port: Port) =>
  port === port.device.uplink && !(port.device.stack && port.peer?.device.stack === port.device.stack);

function linkedDevice({ peer }: Port): object | undefined {
  if (!peer) return undefined;
  const { device } = peer;
  return {
    directlyConnectedDeviceId: device.id,
    directlyConnectedDeviceName: nameOf(device),
    directlyConnectedDeviceModel: device.model,
    directlyConnectedStackId: device.stack?.id,
    directlyConnectedStackMemberRole: device.stackRole,
  };
}

export function trunkRecord({ number, type, settings }: Trunk, ports: Port[]): object {
  const members = ports.filter(port => port.trunkNumber === number);
  const linked = members.find(({ peer }) => peer);
  return {
    trunkNumber: number,
    trunkType: type,
    ...settings,
    isUplink: members.some(isUplinkOf),
    ...(linked && {
      directlyConnectedDeviceId: linked.peer!.device.id,
      directlyConnectedDeviceName: nameOf(linked.peer!.device),
    }),
  };
}

export function wanRecord(snapshot: Snapshot, wan: Wan): object {
  const isUp = snapshot.isWanUp(wan);
  return {
    id: wan.id,
    ...withoutSecrets(wan.settings),
    capabilities: { deletable: wan.priority !== 1, portChangeable: wan.priority !== 1 },
    linkType: wan.linkType,
    priority: wan.priority,
    health: snapshot.health.of(wan),
    healthConditions: snapshot.health.conditionsOf(wan),
    status: isUp ? 'up' : 'down',
    ...(isUp && { ipProperties: addressOf(wan), duplex: ApiDuplex.Full, speed: wan.speed }),
  };
}
