import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import { DEVICE_MODELS } from '@common/wire/device-models';
import { ApiDeviceModel, ApiDeviceTypeVariant } from '@common/wire/devices';
import { PortTemplate } from '@common/wire/port-templates';

import { DeviceFamilyEnum } from './device-family-enum';
import { DeviceModelEnum } from './device-model-enum';
import { DeviceTypeEnum } from './device-type-enum';

interface DeviceTypeVariantRecord extends EnumRecord {
  ethPortsTemplate: PortTemplate;
  deviceFamily: DeviceFamilyEnum;
  deviceType: DeviceTypeEnum;
}

/**
 * The device types of site templates, for example an access point with 4 ports. Each type is displayed like a typical
 * model.
 */
export class DeviceTypeVariantEnum extends EnumBase<DeviceTypeVariantRecord> {
  static readonly members: DeviceTypeVariantEnum[] = [];
  static readonly ACCESS_POINT_1P = this.addMember({
    apiId: ApiDeviceTypeVariant.AccessPoint1P,
    ...variantRecord('ACCESS_POINT_1P', ApiDeviceModel.VA64),
  });
  static readonly ACCESS_POINT_4P = this.addMember({
    apiId: ApiDeviceTypeVariant.AccessPoint4P,
    ...variantRecord('ACCESS_POINT_4P', ApiDeviceModel.VA52W),
  });
  static readonly ACCESS_POINT_5P = this.addMember({
    apiId: ApiDeviceTypeVariant.AccessPoint5P,
    ...variantRecord('ACCESS_POINT_5P', ApiDeviceModel.VA62W),
  });
  static readonly GATEWAY_4P = this.addMember({
    apiId: ApiDeviceTypeVariant.Gateway4P,
    ...variantRecord('GATEWAY_4P', ApiDeviceModel.VG4),
  });
  static readonly GATEWAY_5P = this.addMember({
    apiId: ApiDeviceTypeVariant.Gateway5P,
    ...variantRecord('GATEWAY_5P', ApiDeviceModel.VG5),
  });
  static readonly SWITCH_8P = this.addMember({
    apiId: ApiDeviceTypeVariant.Switch8P,
    ...variantRecord('SWITCH_8P', ApiDeviceModel.TM8),
  });
  static readonly SWITCH_12P = this.addMember({
    apiId: ApiDeviceTypeVariant.Switch12P,
    ...variantRecord('SWITCH_12P', ApiDeviceModel.WN12P),
  });
  static readonly SWITCH_12P_AGG = this.addMember({
    apiId: ApiDeviceTypeVariant.Switch12PAgg,
    ...variantRecord('SWITCH_12P_AGG', ApiDeviceModel.WN12F),
  });
  static readonly SWITCH_24P = this.addMember({
    apiId: ApiDeviceTypeVariant.Switch24P,
    ...variantRecord('SWITCH_24P', ApiDeviceModel.TM24),
  });
  static readonly SWITCH_48P = this.addMember({
    apiId: ApiDeviceTypeVariant.Switch48P,
    ...variantRecord('SWITCH_48P', ApiDeviceModel.TM48),
  });
  static readonly UNKNOWN = this.addMember({ id: 'unknown', ...variantRecord('UNKNOWN') });

  static readonly fallback = this.UNKNOWN;

  get deviceFamily() {
    return this.memberItem.deviceFamily;
  }
}

function variantRecord(member: string, model?: ApiDeviceModel) {
  const { ethPortsTemplate, svgIcon, deviceFamily } = DeviceModelEnum.fromApiId(model).getMemberItem();
  return {
    ...textKeys(`device-type-variant-enum.${member}`, 'str', 'longName'),
    ethPortsTemplate,
    svgIcon,
    deviceFamily: deviceFamily.getParentFamily() ?? deviceFamily,
    deviceType: DeviceTypeEnum.fromApiId(model && DEVICE_MODELS[model]?.type) ?? DeviceTypeEnum.SWITCH,
  };
}
