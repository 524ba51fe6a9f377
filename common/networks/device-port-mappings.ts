import { readEach } from '@common/core/lists';
import { deepClone } from '@common/core/records';
import { DeviceModelEnum } from '@common/devices/device-model-enum';
import { EthernetPortTaggingEnum } from '@common/ports/ethernet-port-tagging-enum';

export interface PortMappingBody {
  portNumber?: number;
  mapping?: string;
  directlyConnectedDeviceId?: string;
  directlyConnectedDeviceMacAddress?: string;
  directlyConnectedDeviceModel?: string;
  isUplink?: boolean;
  isVoiceClientConnected?: boolean;
  memberOfTrunkNumber?: number;
}

/**
 * Whether a port is assigned to the network, tagged or untagged. Only `mapping` can be changed; everything else is sent
 * back unchanged.
 */
export class PortMapping {
  readonly portNumber?: number;
  mapping: EthernetPortTaggingEnum;
  readonly directlyConnectedDeviceId?: string;
  readonly directlyConnectedDeviceMac?: string;
  readonly directlyConnectedDeviceModel: DeviceModelEnum | null;
  readonly isUplink?: boolean;
  readonly isVoiceClientConnected?: boolean;
  readonly memberOfTrunkNumber?: number;

  constructor(private readonly reply: PortMappingBody) {
    this.portNumber = reply.portNumber;
    this.mapping = EthernetPortTaggingEnum.read(reply.mapping);
    this.directlyConnectedDeviceId = reply.directlyConnectedDeviceId;
    this.directlyConnectedDeviceMac = reply.directlyConnectedDeviceMacAddress;
    this.directlyConnectedDeviceModel = reply.directlyConnectedDeviceModel
      ? DeviceModelEnum.fromApiId(reply.directlyConnectedDeviceModel)
      : null;
    this.isUplink = reply.isUplink;
    this.isVoiceClientConnected = reply.isVoiceClientConnected;
    this.memberOfTrunkNumber = reply.memberOfTrunkNumber;
  }

  prepareData(): PortMappingBody {
    return {
      portNumber: this.portNumber,
      mapping: this.mapping.getApiId() as string,
      directlyConnectedDeviceId: this.directlyConnectedDeviceId,
      directlyConnectedDeviceMacAddress: this.directlyConnectedDeviceMac,
      directlyConnectedDeviceModel: this.reply.directlyConnectedDeviceModel,
      isUplink: this.isUplink,
      isVoiceClientConnected: this.isVoiceClientConnected,
      memberOfTrunkNumber: this.memberOfTrunkNumber,
    };
  }
}

export interface DevicePortMappingsBody {
  deviceId?: string;
  portMappings?: PortMappingBody[];
}

/** For each port of a device: whether it is assigned to the network, tagged or untagged. */
export class DevicePortMappings {
  readonly deviceId?: string;
  private readonly portMappings: PortMapping[];

  constructor(reply: DevicePortMappingsBody) {
    this.deviceId = reply.deviceId;
    this.portMappings = readEach(reply.portMappings, mapping => new PortMapping(mapping));
  }

  getPortMappings() {
    return this.portMappings;
  }

  getPortMapping(portNumber: number) {
    return this.portMappings.find(mapping => mapping.portNumber === portNumber);
  }

  copy() {
    return deepClone(this);
  }

  prepareData(): DevicePortMappingsBody {
    return { deviceId: this.deviceId, portMappings: this.portMappings.map(mapping => mapping.prepareData()) };
  }
}
