import { EnumBase, textKeys } from '@common/core/enum-base';

/** Distinguishes wired from wireless networks in lists with both. */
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
