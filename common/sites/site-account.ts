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
  /** What whoever asks may do to the account. */
  capabilities?: { transferAccess?: boolean; removeAccess?: boolean; changeRole?: boolean };
}

/** Somebody who manages a site, or is invited to. */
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

  /** Addresses are the same whatever their case. */
  hasEmail(email: string) {
    return this.email.toLowerCase() === email.trim().toLowerCase();
  }
}
