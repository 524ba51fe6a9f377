import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiPortAuthenticationType } from '@common/wire/ports';

export class PortAuthenticationTypeEnum extends EnumBase {
  static readonly members: PortAuthenticationTypeEnum[] = [];
  /** Has no API value: `accessControlEnabled` is false instead. */
  static readonly NO_AUTHENTICATION = this.addMember({
    id: 'noAuthentication',
    ...textKeys('port-authentication-type-enum.NO_AUTHENTICATION', 'str', 'title', 'description'),
  });
  static readonly PORT_BASED = this.addMember({
    apiId: ApiPortAuthenticationType.PortBased,
    ...textKeys('port-authentication-type-enum.PORT_BASED', 'str', 'title', 'description'),
  });
  static readonly CLIENT_BASED = this.addMember({
    apiId: ApiPortAuthenticationType.ClientBased,
    ...textKeys('port-authentication-type-enum.CLIENT_BASED', 'str', 'title', 'description'),
  });
}
