import { copyToEdit } from '@common/backend/copy-to-edit';
import { replyOf } from '@common/backend/replies';
import { naturalCompare } from '@common/core/comparators';
import { CountryEnum } from '@common/core/country-enum';
import { DateTime } from '@common/core/date-time';
import { GeoLocation } from '@common/core/geo-location';
import { readEach } from '@common/core/lists';
import { ifPresent } from '@common/core/records';

import { SiteAccount, SiteAccountReply } from './site-account';
import { SiteLocation, SiteLocationRecord } from './site-location';

interface SupportTokenReply {
  token?: string;
  validUntil?: number;
}

export interface SiteAdministrationReply extends SiteLocationRecord {
  siteName?: string;
  regulatoryDomain?: string;
  accounts?: SiteAccountReply[];
  supportToken?: SupportTokenReply;
  deviceWebUiToken?: { token?: string };
  isMaintenanceMode?: boolean;
}

/** A code that gives the manufacturer's technical support temporary access to the site. */
export class SupportToken {
  readonly token: string;
  readonly validUntil?: DateTime;

  constructor(reply: SupportTokenReply) {
    this.token = reply.token ?? '';
    this.validUntil = ifPresent(reply.validUntil, time => new DateTime(time));
  }

  get isExpired() {
    return !!this.validUntil && this.validUntil.compareTo(DateTime.nowUtc()) < 0;
  }
}

/** The administration settings of a site: name, location, accounts and access for technical support. */
export class SiteAdministration {
  siteName?: string;
  regulatoryDomain?: CountryEnum;
  location: SiteLocation;
  readonly accounts: SiteAccount[];
  readonly supportToken?: SupportToken;
  readonly deviceWebUiToken?: string;
  readonly isMaintenanceMode: boolean;

  constructor(reply: SiteAdministrationReply = {}) {
    this.siteName = reply.siteName || undefined;
    this.regulatoryDomain = CountryEnum.fromApiId(reply.regulatoryDomain);
    this.location = new SiteLocation(reply);
    this.accounts = readEach(reply.accounts, account => new SiteAccount(account)).sort((a, b) =>
      naturalCompare(a.email, b.email),
    );
    this.supportToken = ifPresent(reply.supportToken, token => new SupportToken(token));
    this.deviceWebUiToken = reply.deviceWebUiToken?.token;
    this.isMaintenanceMode = !!reply.isMaintenanceMode;
  }

  findAccount(email: string) {
    return this.accounts.find(account => account.hasEmail(email));
  }

  /** Returns a copy of the settings with another location. The original stays unchanged. */
  moveTo(place: GeoLocation, country?: CountryEnum): SiteAdministration {
    const location = new SiteLocation({ configuredLocation: place, detectedLocation: this.location.detected });
    return Object.assign(copyToEdit(this), { location, regulatoryDomain: country });
  }

  prepareData() {
    return {
      siteName: this.siteName,
      regulatoryDomain: this.regulatoryDomain?.getApiId(),
      ...this.location.prepareData(),
    };
  }
}

export class SiteAdministrationContainer extends replyOf(
  'administration',
  (reply?: SiteAdministrationReply) => new SiteAdministration(reply),
) {
  getAdministration() {
    return this.administration;
  }
}
