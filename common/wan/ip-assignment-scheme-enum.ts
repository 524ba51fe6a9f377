import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiIpAssignmentScheme } from '@common/wire/networks';

/** How an uplink or a WAN gets its address. */
export class IpAssignmentSchemeEnum extends EnumBase {
  static readonly members: IpAssignmentSchemeEnum[] = [];
  static readonly DHCP = this.addMember({
    apiId: ApiIpAssignmentScheme.Dhcp,
    sortRank: 0,
    ...textKeys('ip-assignment-scheme-enum.DHCP', 'str', 'strShort'),
  });
  static readonly STATIC = this.addMember({
    apiId: ApiIpAssignmentScheme.Static,
    sortRank: 1,
    ...textKeys('ip-assignment-scheme-enum.STATIC', 'str', 'strShort'),
  });
  static readonly PPPOE = this.addMember({
    apiId: ApiIpAssignmentScheme.Pppoe,
    sortRank: 2,
    ...textKeys('ip-assignment-scheme-enum.PPPOE', 'str', 'strShort'),
  });

  static readonly usual = this.DHCP;

  static getSortedMembers() {
    return this.members.toSorted((one, other) => one.compareTo(other));
  }
}
