import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import { DEVICE_MODELS, DeviceModelData } from '@common/wire/device-models';
import { ApiDeviceModel, ApiDeviceType } from '@common/wire/devices';
import { PORTS_1, PortTemplate } from '@common/wire/port-templates';

import { DeviceFamilyEnum } from './device-family-enum';

interface DeviceModelRecord extends EnumRecord {
  apiId?: ApiDeviceModel;
  version: string;
  iconAddedDevice: string;
  iconReplacement: string;
  iconPoeDevice: string;
  /**
   * The file name of the large picture. Models without their own picture use a default one
   * (`InventoryDevice.getImageBig`).
   */
  imageBig?: string;
  deviceFamily: DeviceFamilyEnum;
  hasWirelessCapability?: boolean;
  hasSwitchingCapability?: boolean;
  isOutdoor?: boolean;
  ethPortsTemplate: PortTemplate;
}

const SWITCH_FAMILIES = {
  Brevan: DeviceFamilyEnum.SWITCHES_BREVAN,
  Tamsel: DeviceFamilyEnum.SWITCHES_TAMSEL,
  Wendor: DeviceFamilyEnum.SWITCHES_WENDOR,
};

const PICTURES: Partial<Record<ApiDeviceModel, string>> = {
  [ApiDeviceModel.VA54]: 'ap-indoor.png',
  [ApiDeviceModel.VA64]: 'ap-indoor.png',
  [ApiDeviceModel.VA64E]: 'ap-indoor-large.png',
  [ApiDeviceModel.VA66E]: 'ap-indoor-large.png',
  [ApiDeviceModel.VA54X]: 'ap-outdoor.png',
  [ApiDeviceModel.VA64X]: 'ap-outdoor.png',
  [ApiDeviceModel.VA52W]: 'ap-wall-4p.png',
  [ApiDeviceModel.VA62W]: 'ap-wall-5p.png',
  [ApiDeviceModel.VG4]: 'gateway-4p.png',
  [ApiDeviceModel.VG5]: 'gateway-5p.png',
};

export class DeviceModelEnum extends EnumBase<DeviceModelRecord> {
  static readonly members: DeviceModelEnum[] = [];
  static readonly UNKNOWN = this.addMember({
    id: 'unknown',
    ...names('UNKNOWN'),
    icon: 'qv-device-unknown',
    iconAddedDevice: '',
    iconReplacement: '',
    iconPoeDevice: 'qv-device-unknown',
    svgIcon: 'status_unknown',
    imageBig: 'unknown.png',
    deviceFamily: DeviceFamilyEnum.UNKNOWN,
    ethPortsTemplate: PORTS_1,
  });

  static {
    for (const [apiId, model] of Object.entries(DEVICE_MODELS) as [ApiDeviceModel, DeviceModelData][]) {
      this.addMember({
        apiId,
        ...names(model.revisionOf ?? apiId),
        ...iconsAndFamilyOf(model),
        imageBig: PICTURES[apiId],
        hasWirelessCapability: !!model.wifi,
        hasSwitchingCapability: model.ports.ethernetPortsCount > 1,
        isOutdoor: model.isOutdoor,
        ethPortsTemplate: model.ports,
      });
    }
  }

  static readonly fallback = this.UNKNOWN;

  get isOutdoor() {
    return this.memberItem.isOutdoor ?? false;
  }

  get hasWirelessCapability() {
    return this.memberItem.hasWirelessCapability ?? false;
  }

  get hasSwitchingCapability() {
    return this.memberItem.hasSwitchingCapability ?? false;
  }

  get deviceFamily() {
    return this.memberItem.deviceFamily;
  }

  get ethernetPortsCount() {
    return this.memberItem.ethPortsTemplate.ethernetPortsCount;
  }

  get ethernetPortsGroupCount() {
    return this.memberItem.ethPortsTemplate.ethernetPortsGroupTemplates.length;
  }

  get trunkPortsCount() {
    return this.memberItem.ethPortsTemplate.trunkPortsCount ?? 0;
  }

  get portsPerTrunkCount() {
    return this.memberItem.ethPortsTemplate.portsPerTrunkCount ?? 0;
  }

  get sfpPortHideSeparator() {
    return this.memberItem.ethPortsTemplate.sfpPortHideSeparator ?? false;
  }

  /** The short name, for lists. */
  override getStr() {
    return this.memberItem.strShort ?? '';
  }

  getStrLong() {
    return this.memberItem.str ?? '';
  }

  getVersion() {
    return this.memberItem.version;
  }

  getAddedIcon() {
    return this.memberItem.iconAddedDevice;
  }

  getReplacementIcon() {
    return this.memberItem.iconReplacement;
  }

  getPoeDeviceIcon() {
    return this.memberItem.iconPoeDevice;
  }
}

function names(model: string) {
  return textKeys(`device-model-enum.${model}`, 'str', 'strShort', 'version');
}

/** The icons and the family of a model. Outdoor and wall-mounted access points have their own icons. */
function iconsAndFamilyOf({
  type,
  series,
  isOutdoor,
  ports,
}: DeviceModelData): Omit<DeviceModelRecord, 'version' | 'ethPortsTemplate'> {
  if (type === ApiDeviceType.Gateway) {
    const icon = 'qv-device-new-gateway';
    return {
      icon,
      iconAddedDevice: icon,
      iconReplacement: icon,
      iconPoeDevice: icon,
      svgIcon: 'technology_gateway',
      deviceFamily: DeviceFamilyEnum.GATEWAYS,
    };
  }
  if (series) {
    return {
      icon: 'qv-device-switch',
      iconAddedDevice: 'qv-device-switch-found',
      iconReplacement: 'qv-replace-switch',
      iconPoeDevice: 'qv-device-switch-poe',
      svgIcon: 'technology_network_switch',
      deviceFamily: SWITCH_FAMILIES[series],
    };
  }
  return {
    icon: 'qv-device-ap',
    iconAddedDevice: 'qv-device-found',
    iconReplacement: 'qv-replace-device',
    iconPoeDevice: 'qv-device-poe',
    svgIcon: 'technology_access_point',
    deviceFamily: DeviceFamilyEnum.ACCESS_POINTS,
    ...(isOutdoor && { icon: 'qv-device-outdoor', iconAddedDevice: 'qv-device-outdoor-found' }),
    ...(ports.ethernetPortsCount > 1 && {
      icon: 'qv-device-wall',
      iconAddedDevice: 'qv-device-wall-found',
      iconPoeDevice: 'qv-device-wall-poe',
    }),
  };
}
