import { EnumBase } from '@common/core/enum-base';
import { ApiDeviceAdditionWarning } from '@common/wire/devices';

/** How adding a gateway affects a site. The texts have plural forms, because a warning can concern several devices. */
export class DeviceAdditionWarningEnum extends EnumBase {
  static readonly members: DeviceAdditionWarningEnum[] = [];
  static override readonly hasMembersWithoutApiId = true;
  static readonly DEVICE_PPPOE = this.addMember({
    apiId: ApiDeviceAdditionWarning.DevicePppoe,
    pluralMapping: 'device-addition-warning-enum.DEVICE_PPPOE.pluralMapping',
  });
  static readonly DEVICE_STATIC_IP = this.addMember({
    apiId: ApiDeviceAdditionWarning.DeviceStaticIp,
    pluralMapping: 'device-addition-warning-enum.DEVICE_STATIC_IP.pluralMapping',
  });
  static readonly DEVICE_WIFI_ROUTER = this.addMember({
    apiId: ApiDeviceAdditionWarning.DeviceWifiRouter,
    pluralMapping: 'device-addition-warning-enum.DEVICE_WIFI_ROUTER.pluralMapping',
  });
  static readonly NETWORK_ACCESS_RESTRICTIONS = this.addMember({
    apiId: ApiDeviceAdditionWarning.NetworkAccessRestrictions,
    pluralMapping: 'device-addition-warning-enum.NETWORK_ACCESS_RESTRICTIONS.pluralMapping',
  });
  static readonly SITE_GATEWAY_MODE = this.addMember({
    apiId: ApiDeviceAdditionWarning.SiteGatewayMode,
    pluralMapping: 'device-addition-warning-enum.SITE_GATEWAY_MODE.pluralMapping',
  });
}
