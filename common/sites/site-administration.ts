import { CountryEnum } from '@common/core/country-enum';
import { GeoLocation } from '@common/core/geo-location';

import { SiteLocation, SiteLocationRecord } from './site-location';

export interface SiteAdministrationReply extends SiteLocationRecord {
  siteName?: string;
  regulatoryDomain?: string;
}

/** What whoever runs a site settles about it. */
export class SiteAdministration {
  siteName?: string;
  regulatoryDomain?: CountryEnum;
  location: SiteLocation;

  constructor(reply: SiteAdministrationReply = {}) {
    this.siteName = reply.siteName || undefined;
    this.regulatoryDomain = CountryEnum.fromApiId(reply.regulatoryDomain);
    this.location = new SiteLocation(reply);
  }

  /** A copy at another place, so that the site stays where it is until that is saved. */
  moveTo(place: GeoLocation, country?: CountryEnum): SiteAdministration {
    const location = new SiteLocation({ configuredLocation: place, detectedLocation: this.location.detected });
    return Object.assign(new SiteAdministration(), this, { location, regulatoryDomain: country });
  }

  prepareData() {
    return { siteName: this.siteName, regulatoryDomain: this.regulatoryDomain?.getApiId(), ...this.location.prepareData() };
  }
}

export class SiteAdministrationContainer {
  private readonly administration: SiteAdministration;

  constructor(reply?: SiteAdministrationReply) {
    this.administration = new SiteAdministration(reply);
  }

  getAdministration() {
    return this.administration;
  }
}
