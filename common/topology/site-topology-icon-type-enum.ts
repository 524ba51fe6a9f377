import { EnumBase } from '@common/core/enum-base';
import { ApiTopologyIconType } from '@common/wire/devices';

/** The icon types of nodes that aren't single devices. */
export class SiteTopologyIconTypeEnum extends EnumBase {
  static readonly members: SiteTopologyIconTypeEnum[] = [];
  static readonly NETWORK_SEGMENT = this.addMember({
    apiId: ApiTopologyIconType.NetworkSegment,
    str: 'site-topology-icon-type-enum.NETWORK_SEGMENT.str',
    icon: 'qv-lan',
  });
  static readonly INTERNET = this.addMember({
    apiId: ApiTopologyIconType.Internet,
    str: 'site-topology-icon-type-enum.INTERNET.str',
    icon: 'qv-wan',
  });
  static readonly DEVICE_STACK = this.addMember({
    apiId: ApiTopologyIconType.DeviceStack,
    str: 'site-topology-icon-type-enum.DEVICE_STACK.str',
    icon: 'qv-switch-stacking',
  });
}
