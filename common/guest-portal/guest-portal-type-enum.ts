import { EnumBase } from '@common/core/enum-base';
import { ApiGuestPortalType } from '@common/wire/networks';

/** Whether guests see the site's own portal or a portal on an external server. */
export class GuestPortalTypeEnum extends EnumBase {
  static readonly members: GuestPortalTypeEnum[] = [];
  static readonly INTERNAL_ACKNOWLEDGED = this.addMember({
    apiId: ApiGuestPortalType.InternalAck,
    str: 'guest-portal-type-enum.INTERNAL_ACKNOWLEDGED.str',
  });
  static readonly EXTERNAL = this.addMember({
    apiId: ApiGuestPortalType.External,
    str: 'guest-portal-type-enum.EXTERNAL.str',
  });
}
