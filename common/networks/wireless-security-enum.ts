import { EnumBase } from '@common/core/enum-base';
import { ApiWirelessSecurity } from '@common/wire/networks';

export class WirelessSecurityEnum extends EnumBase {
  static readonly members: WirelessSecurityEnum[] = [];
  static readonly OPEN = this.addMember({ apiId: ApiWirelessSecurity.Open });
  static readonly OWE = this.addMember({ apiId: ApiWirelessSecurity.Owe });
  static readonly WPA2 = this.addMember({ apiId: ApiWirelessSecurity.Wpa2 });
  static readonly WPA3 = this.addMember({ apiId: ApiWirelessSecurity.Wpa3 });
}
