import { EnumBase } from '@common/core/enum-base';
import { ApiNetworkAuthentication } from '@common/wire/networks';

export class AuthTypeEnum extends EnumBase {
  static readonly members: AuthTypeEnum[] = [];
  static readonly AUTH_NONE = this.addMember({ apiId: ApiNetworkAuthentication.None });
  static readonly AUTH_PSK = this.addMember({ apiId: ApiNetworkAuthentication.Psk });
  static readonly AUTH_802_1X = this.addMember({ apiId: ApiNetworkAuthentication.Type8021X });
}
