import { ApiSiteRole } from '@common/wire/access';

import { EnumBase } from './enum-base';

/** The role of a user on a site. */
export class UserSiteRoleEnum extends EnumBase {
  static readonly members: UserSiteRoleEnum[] = [];
  static readonly ADMINISTRATOR = this.addRanked({
    apiId: ApiSiteRole.Administrator,
    str: 'user-site-role-enum.ADMINISTRATOR.str',
  });
  static readonly OPERATOR = this.addRanked({ apiId: ApiSiteRole.Operator, str: 'user-site-role-enum.OPERATOR.str' });
  static readonly DELEGATE = this.addRanked({ apiId: ApiSiteRole.Delegate, str: 'user-site-role-enum.DELEGATE.str' });
  static readonly VIEWER = this.addRanked({ apiId: ApiSiteRole.Viewer, str: 'user-site-role-enum.VIEWER.str' });
}
