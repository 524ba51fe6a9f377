import { EntityBase } from '@common/core/entity-base';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';

import { UserAccountStatusEnum } from './user-account-status-enum';

export interface SiteAccountReply {
  userId?: string;
  email?: string;
  isActivated?: boolean;
  isCurrentUser?: boolean;
  isMfaEnabled?: boolean;
  roleOnSite?: string;
  /** What the signed-in user may do with this account. */
  capabilities?: { transferAccess?: boolean; removeAccess?: boolean; changeRole?: boolean };
}

/** A user who manages a site, or is invited to manage it. */
export class SiteAccount extends EntityBase {
  readonly userId?: string;
  readonly email: string;
  readonly state: UserAccountStatusEnum;
  readonly isCurrentUser: boolean;
  readonly isMfaEnabled: boolean;
  readonly roleOnSite?: UserSiteRoleEnum;
  readonly canTransfer: boolean;
  readonly canRemove: boolean;
  readonly canChangeRole: boolean;

  constructor({ capabilities, ...reply }: SiteAccountReply) {
    super();
    this.userId = reply.userId;
    this.id = reply.userId ?? '';
    this.email = reply.email ?? '';
    this.state = UserAccountStatusEnum.fromActivation(reply.isActivated);
    this.isCurrentUser = !!reply.isCurrentUser;
    this.isMfaEnabled = !!reply.isMfaEnabled;
    this.roleOnSite = UserSiteRoleEnum.fromApiId(reply.roleOnSite);
    this.canTransfer = !!capabilities?.transferAccess;
    this.canRemove = !!capabilities?.removeAccess;
    this.canChangeRole = !!capabilities?.changeRole;
  }

  get isActivated() {
    return this.state === UserAccountStatusEnum.VERIFIED;
  }

  getName() {
    return this.email;
  }

  /** Whether the account has this e-mail address. Ignores upper and lower case. */
  hasEmail(email: string) {
    return this.email.toLowerCase() === email.trim().toLowerCase();
  }
}
