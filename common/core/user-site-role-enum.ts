import { ApiSiteRole } from '@common/wire/access';

import { EnumBase } from './enum-base';

/** What a person may do on a site. */
export class UserSiteRoleEnum extends EnumBase {
  static readonly members: UserSiteRoleEnum[] = [];
  static readonly ADMINISTRATOR = this.addMember({ apiId: ApiSiteRole.Administrator, str: 'user-site-role-enum.ADMINISTRATOR.str', sortRank: 0 });
  static readonly OPERATOR = this.addMember({ apiId: ApiSiteRole.Operator, str: 'user-site-role-enum.OPERATOR.str', sortRank: 1 });
  static readonly DELEGATE = this.addMember({ apiId: ApiSiteRole.Delegate, str: 'user-site-role-enum.DELEGATE.str', sortRank: 2 });
  static readonly VIEWER = this.addMember({ apiId: ApiSiteRole.Viewer, str: 'user-site-role-enum.VIEWER.str', sortRank: 3 });
}
