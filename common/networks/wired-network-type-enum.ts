import { EnumBase } from '@common/core/enum-base';
import { ApiWiredNetworkType } from '@common/wire/networks';

export class WiredNetworkTypeEnum extends EnumBase {
  static readonly members: WiredNetworkTypeEnum[] = [];
  static readonly EMPLOYEE = this.addMember({
    apiId: ApiWiredNetworkType.Employee,
    str: 'wired-network-type-enum.EMPLOYEE.str',
    isDefault: true,
  });
  static readonly GUEST = this.addMember({
    apiId: ApiWiredNetworkType.Guest,
    str: 'wired-network-type-enum.GUEST.str',
  });
  static readonly VOICE = this.addMember({
    apiId: ApiWiredNetworkType.Voice,
    str: 'wired-network-type-enum.VOICE.str',
  });

  static readonly fallback = this.EMPLOYEE;
}
