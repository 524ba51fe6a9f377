import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiIpAssignmentScheme } from '@common/wire/networks';

/** How a WAN or the uplink of a device gets its IP address. */
export class IpAssignmentSchemeEnum extends EnumBase {
  static readonly members: IpAssignmentSchemeEnum[] = [];
  static readonly DHCP = this.addRanked({
    apiId: ApiIpAssignmentScheme.Dhcp,
    ...textKeys('ip-assignment-scheme-enum.DHCP', 'str', 'strShort'),
  });
  static readonly STATIC = this.addRanked({
    apiId: ApiIpAssignmentScheme.Static,
    ...textKeys('ip-assignment-scheme-enum.STATIC', 'str', 'strShort'),
  });
  static readonly PPPOE = this.addRanked({
    apiId: ApiIpAssignmentScheme.Pppoe,
    ...textKeys('ip-assignment-scheme-enum.PPPOE', 'str', 'strShort'),
  });

  static readonly fallback = this.DHCP;
}
