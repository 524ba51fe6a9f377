import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiNetworkType } from '@common/wire/networks';

/**
 * The type of a network. Wireless networks are `MAIN` or `GUEST`; the other types are for wired networks in lists that
 * contain both wired and wireless networks.
 */
export class NetworkTypeEnum extends EnumBase {
  static readonly members: NetworkTypeEnum[] = [];
  static override readonly hasMembersWithoutApiId = true;
  static readonly DEFAULT = this.addMember({
    id: 'default',
    ...textKeys('network-type-enum.DEFAULT', 'str', 'longName'),
  });
  static readonly WIRED = this.addMember({ id: 'wired', ...textKeys('network-type-enum.WIRED', 'str', 'longName') });
  static readonly MAIN = this.addMember({
    apiId: ApiNetworkType.Employee,
    ...textKeys('network-type-enum.MAIN', 'str', 'longName'),
  });
  static readonly GUEST = this.addMember({
    apiId: ApiNetworkType.Guest,
    ...textKeys('network-type-enum.GUEST', 'str', 'longName'),
  });
  static readonly OTHER = this.addMember({ id: 'other', ...textKeys('network-type-enum.OTHER', 'str', 'longName') });
}
