import { readEach } from '@common/core/lists';
import { DeviceModelEnum } from '@common/devices/device-model-enum';

interface PoeSchedulePortMappingBody {
  portNumber?: number;
  isPoeScheduleAllowed?: boolean;
  usePoeSchedule?: boolean;
  directlyConnectedDeviceId?: string;
  directlyConnectedDeviceMacAddress?: string;
  directlyConnectedDeviceModel?: string;
  isUplink?: boolean;
  isDestinationMirroringPort?: boolean;
  memberOfTrunkNumber?: number;
}

/** Whether one port follows the power schedule, and what can prevent that. */
export class PoeSchedulePortMapping {
  readonly portNumber?: number;
  readonly isPoeScheduleAllowed: boolean;
  usePoeSchedule: boolean;
  readonly directlyConnectedDeviceId?: string;
  readonly directlyConnectedDeviceMacAddress?: string;
  readonly directlyConnectedDeviceModel?: DeviceModelEnum;
  readonly isUplink: boolean;
  readonly isDestinationMirroringPort: boolean;
  readonly memberOfTrunkNumber?: number;

  constructor(private readonly body: PoeSchedulePortMappingBody) {
    this.portNumber = body.portNumber;
    this.isPoeScheduleAllowed = !!body.isPoeScheduleAllowed;
    this.usePoeSchedule = !!body.usePoeSchedule;
    this.directlyConnectedDeviceId = body.directlyConnectedDeviceId;
    this.directlyConnectedDeviceMacAddress = body.directlyConnectedDeviceMacAddress;
    this.directlyConnectedDeviceModel = body.directlyConnectedDeviceModel
      ? DeviceModelEnum.fromApiId(body.directlyConnectedDeviceModel)
      : undefined;
    this.isUplink = !!body.isUplink;
    this.isDestinationMirroringPort = !!body.isDestinationMirroringPort;
    this.memberOfTrunkNumber = body.memberOfTrunkNumber;
  }

  prepareData(): PoeSchedulePortMappingBody {
    return { ...this.body, usePoeSchedule: this.usePoeSchedule };
  }
}

export interface PoeScheduleDeviceMappingBody {
  deviceId?: string;
  poeSchedulePortMappings?: PoeSchedulePortMappingBody[];
}

/** Which ports of one switch follow the power schedule. */
export class PoeScheduleDeviceMapping {
  readonly deviceId?: string;
  private readonly poeSchedulePortMappings: PoeSchedulePortMapping[];

  constructor(body: PoeScheduleDeviceMappingBody) {
    this.deviceId = body.deviceId;
    this.poeSchedulePortMappings = readEach(
      body.poeSchedulePortMappings,
      mapping => new PoeSchedulePortMapping(mapping),
    );
  }

  getPoeSchedulePortMappings() {
    return this.poeSchedulePortMappings;
  }

  prepareData(): PoeScheduleDeviceMappingBody {
    return {
      deviceId: this.deviceId,
      poeSchedulePortMappings: this.poeSchedulePortMappings.map(mapping => mapping.prepareData()),
    };
  }
}
