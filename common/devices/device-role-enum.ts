import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiDeviceRole } from '@common/wire/devices';

/** The role of a device in its site: an access point can also act as the gateway. */
export class DeviceRoleEnum extends EnumBase {
  static readonly members: DeviceRoleEnum[] = [];
  static readonly ACCESS_POINT = this.addMember({
    apiId: ApiDeviceRole.AccessPoint,
    str: 'device-role-enum.ACCESS_POINT.str',
    svgIcon: 'technology_access_point',
  });
  static readonly GATEWAY = this.addMember({
    apiId: ApiDeviceRole.Gateway,
    ...textKeys('device-role-enum.GATEWAY', 'str', 'strSingular'),
    icon: 'qv-device-gateway',
    svgIcon: 'technology_wireless_router',
  });

  static readonly fallback = this.ACCESS_POINT;
}
