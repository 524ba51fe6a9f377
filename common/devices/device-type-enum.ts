import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiDeviceType } from '@common/wire/devices';

export class DeviceTypeEnum extends EnumBase {
  static readonly members: DeviceTypeEnum[] = [];
  /** Without this setting, a missing device type would be read as `SWITCH_STACKING`, which has no API value. */
  static override readonly hasMembersWithoutApiId = true;
  static readonly ACCESS_POINT = this.addRanked({
    apiId: ApiDeviceType.AccessPoint,
    ...textKeys('device-type-enum.ACCESS_POINT', 'str', 'strSingular', 'strPlural'),
    icon: 'qv-device-ap',
    svgIcon: 'technology_access_point',
  });
  static readonly SWITCH = this.addRanked({
    apiId: ApiDeviceType.Switch,
    ...textKeys('device-type-enum.SWITCH', 'str', 'strSingular', 'strPlural'),
    icon: 'qv-device-switch',
    svgIcon: 'technology_network_switch',
  });
  static readonly SWITCH_STACKING = this.addRanked({
    id: 'switchStacking',
    ...textKeys('device-type-enum.STACK', 'str', 'strSingular', 'strPlural'),
    icon: 'qv-switch-stacking',
    svgIcon: 'technology_network_switch_stack',
  });
  static readonly GATEWAY = this.addRanked({
    apiId: ApiDeviceType.Gateway,
    ...textKeys('device-type-enum.GATEWAY', 'str', 'strSingular'),
    icon: 'qv-device-new-gateway',
    svgIcon: 'technology_gateway',
  });
}
