import { EnumBase } from '@common/core/enum-base';
import { ApiNetworkAuthentication } from '@common/wire/networks';

export class SecurityLevelEnum extends EnumBase {
  static readonly members: SecurityLevelEnum[] = [];
  static readonly OPEN = this.addMember({ apiId: ApiNetworkAuthentication.None, icon: 'qv-unlock' });
  static readonly NETWORK_PASSWORD = this.addMember({ apiId: ApiNetworkAuthentication.Psk, icon: 'qv-lock' });
  static readonly AUTHENTICATION_SERVER = this.addMember({
    apiId: ApiNetworkAuthentication.Type8021X,
    icon: 'qv-lock',
  });
}
