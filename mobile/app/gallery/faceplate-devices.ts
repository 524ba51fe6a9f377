import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import type { EthernetPortReply } from '@common/ports/ethernet-port-status';
import { DEVICE_MODELS } from '@common/wire/device-models';
import { ApiDeviceModel, ApiDeviceType } from '@common/wire/devices';

const UP: EthernetPortReply = {
  isLinkUp: true,
  speed: 'mbps1000',
  duplex: 'full',
  health: 'good',
  downstreamThroughputInBitsPerSecond: 4_200_000,
  upstreamThroughputInBitsPerSecond: 870_000,
};
const POWER: EthernetPortReply = {
  ...UP,
  isPoeSupported: true,
  isProvidingPower: true,
  powerProvidedInMilliwatts: 7_400,
  negotiatedPoeClass: '802.3af Class 3',
};

/** One port of each kind. `demoDevice` repeats them until the device has all its ports. */
const KINDS: EthernetPortReply[] = [
  {
    ...POWER,
    directlyConnectedDeviceModel: ApiDeviceModel.VA64,
    directlyConnectedDeviceId: 'ap',
    directlyConnectedDeviceName: 'Lobby',
    name: 'Lobby',
  },
  UP,
  POWER,
  {},
  { ...UP, health: 'fair' },
  { ...UP, isLoopDetected: true },
  { userDeactivated: true },
  { ...UP, isVoiceClientConnected: true },
  {
    ...UP,
    trunkNumber: 3,
    directlyConnectedDeviceModel: ApiDeviceModel.TM24,
    directlyConnectedDeviceId: 'sw',
    directlyConnectedDeviceName: 'Cellar',
  },
  { ...UP, trunkNumber: 3 },
  { isPoeSupported: true, poePseStatus: 'fault' },
  { ...POWER, health: 'poor' },
  {},
  UP,
  {},
  {},
];

export const FACEPLATE_MODELS = (Object.keys(DEVICE_MODELS) as ApiDeviceModel[]).filter(
  model => DEVICE_MODELS[model]!.ports.ethernetPortsCount > 1,
);

export function demoDevice(model: ApiDeviceModel, more: DeviceReply = {}): InventoryDevice {
  const { ports, type } = DEVICE_MODELS[model]!;
  const { firstPortNumber, ethernetPortsCount, xgtPortsCount = 0, sfpPortsCount = 0 } = ports;
  const copper = ethernetPortsCount + xgtPortsCount;
  const ethernetPorts = Array.from({ length: copper + sfpPortsCount }, (_, index): EthernetPortReply => {
    const isSfp = index >= copper;
    const isWan = type === ApiDeviceType.Gateway && index === 0;
    return {
      portNumber: index + firstPortNumber,
      customMappingUntaggedWiredNetworkId: index % 5 ? 'office' : 'guests',
      customMappingTaggedWiredNetworkIds: index % 3 ? [] : ['guests'],
      capabilities: { cableTest: !isSfp, wan: type === ApiDeviceType.Gateway },
      maxSpeed: isSfp ? 'gbps10' : 'mbps1000',
      ...(isSfp
        ? index % 2
          ? { ...UP, isUplink: true, sfpSupportLevel: 'supported' }
          : {}
        : KINDS[index % KINDS.length]),
      ...(isWan && { ...UP, isUplink: true, personality: 'wan', wan: { id: 'wan' } }),
    };
  });
  return new InventoryDevice({
    id: model,
    model,
    deviceType: type,
    name: model,
    status: 'up',
    capabilities: { switching: type !== ApiDeviceType.AccessPoint },
    trunkPorts: [1, 2, 3, 4].map(trunkNumber => ({ trunkNumber })),
    ethernetPorts,
    ...more,
  });
}
