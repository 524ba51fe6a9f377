import { EnumBase, textKeys } from '@common/core/enum-base';

/** Tells wired from wireless where both kinds of network are listed together. */
export class NetworkSetupEnum extends EnumBase {
  static readonly members: NetworkSetupEnum[] = [];
  static readonly WIRED = this.addMember({
    apiId: 'wired',
    ...textKeys('network-setup-enum.WIRED', 'str', 'longName'),
  });
  static readonly WIRELESS = this.addMember({
    apiId: 'wireless',
    ...textKeys('network-setup-enum.WIRELESS', 'str', 'longName'),
  });
}
