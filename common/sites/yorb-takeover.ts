import { UserProfile, UserRecord } from '@common/account/user-profile';
import { replyOf } from '@common/backend/replies';
import { naturalCompare } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { readName } from '@common/core/texts';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';

interface TakeoverSiteAccountReply extends UserRecord {
  isCurrentUser?: boolean;
  roleOnSite?: string;
}

interface TakeoverSiteReply {
  siteId?: string;
  siteName?: string;
  siteAccounts?: TakeoverSiteAccountReply[];
}

interface YorbTakeoverReply {
  id?: string;
  alertId?: string;
  yorbId?: string;
  yorbName?: string;
  yorbUserName?: string;
  yorbUserEmail?: string;
  sites?: TakeoverSiteReply[];
}

export class TakeoverSiteAccount extends UserProfile {
  readonly isCurrentUser: boolean;
  readonly roleOnSite?: UserSiteRoleEnum;

  constructor(reply: TakeoverSiteAccountReply) {
    super(reply);
    this.isCurrentUser = reply.isCurrentUser ?? false;
    this.roleOnSite = UserSiteRoleEnum.fromApiId(reply.roleOnSite);
  }
}

export class TakeoverSite {
  readonly id: string;
  readonly siteName: string;
  readonly siteAccounts: TakeoverSiteAccount[];

  constructor(reply: TakeoverSiteReply) {
    this.id = reply.siteId ?? '';
    this.siteName = readName(reply.siteName) ?? '';
    this.siteAccounts = readEach(reply.siteAccounts, account => new TakeoverSiteAccount(account));
  }

  getSiteAdministrators() {
    return this.siteAccounts.filter(({ roleOnSite }) => roleOnSite === UserSiteRoleEnum.ADMINISTRATOR);
  }
}

/** The request of a managing organisation to manage some of the user's sites. */
export class YorbTakeover {
  readonly id: string;
  readonly alertId: string;
  readonly yorbId: string;
  readonly yorbName: string;
  readonly yorbUserName: string;
  readonly yorbUserEmail: string;
  readonly sites: TakeoverSite[];

  constructor(reply: YorbTakeoverReply = {}) {
    this.id = reply.id ?? '';
    this.alertId = reply.alertId ?? '';
    this.yorbId = reply.yorbId ?? '';
    this.yorbName = readName(reply.yorbName) ?? '';
    this.yorbUserEmail = reply.yorbUserEmail ?? '';
    this.yorbUserName = readName(reply.yorbUserName) || this.yorbUserEmail;
    this.sites = readEach(reply.sites, site => new TakeoverSite(site)).sort((a, b) =>
      naturalCompare(a.siteName, b.siteName),
    );
  }
}

export class YorbTakeoverContainer extends replyOf(
  'yorbTakeover',
  (reply?: YorbTakeoverReply) => new YorbTakeover(reply),
) {
  getYorbTakeover() {
    return this.yorbTakeover;
  }
}
