import { EnumBase } from '@common/core/enum-base';
import { memberOf } from '@common/wire/member-of';
import { ApiPotentialSiteError } from '@common/wire/sites';

/** Why the service refused to create a site. */
export class PotentialSiteRequestErrorEnum extends EnumBase {
  static readonly members: PotentialSiteRequestErrorEnum[] = [];
  static readonly SOME_DEVICES_IN_ERROR = this.addMember({
    id: 'someDevicesInError',
    str: 'potential-site-request-error-enum.SOME_DEVICES_IN_ERROR.str',
  });
  static readonly SITE_ALREADY_CREATED = this.addMember({
    id: 'siteAlreadyCreated',
    str: 'potential-site-request-error-enum.SITE_ALREADY_CREATED.str',
  });

  /** Returns the member for a reason, or `undefined` if this version doesn't know the reason. */
  static override fromApiId(reason: unknown) {
    switch (memberOf(ApiPotentialSiteError, reason)) {
      case undefined:
        return undefined;
      case ApiPotentialSiteError.DeviceOnAnotherSite:
      case ApiPotentialSiteError.DeviceOnAnotherSiteNetwork:
        return this.SITE_ALREADY_CREATED;
      default:
        return this.SOME_DEVICES_IN_ERROR;
    }
  }
}
