import { CountryEnum } from '@common/core/country-enum';
import { GeoLocation } from '@common/core/geo-location';
import { Timezone } from '@common/core/timezone';

import { LocationServiceErrorEnum } from './location-service-error-enum';

export interface SiteLocationReply {
  address?: Parameters<typeof GeoLocation.getLocation>[0];
  addressTimezone?: string | { timezoneIana?: string };
  addressCountry?: string;
  error?: string;
}

/** A location found for a site, with its country and time zone, or the reason why it can't be used. */
export class SiteLocationSelection {
  constructor(
    readonly location?: GeoLocation,
    readonly timezone?: Timezone,
    readonly country?: CountryEnum,
    readonly error?: LocationServiceErrorEnum,
  ) {}

  static fromReply({ address, addressTimezone, addressCountry, error }: SiteLocationReply) {
    const timezone = typeof addressTimezone === 'string' ? { timezoneIana: addressTimezone } : addressTimezone;
    return new SiteLocationSelection(
      GeoLocation.getLocation(address),
      addressTimezone ? new Timezone(timezone) : undefined,
      CountryEnum.fromApiId(addressCountry),
      LocationServiceErrorEnum.fromApiId(error),
    );
  }

  static fromSiteLocation(
    siteLocation?: { getLocation(): GeoLocation | undefined },
    timezone?: Timezone,
    country?: CountryEnum,
  ) {
    return new SiteLocationSelection(siteLocation?.getLocation(), timezone, country);
  }

  static fromLocationSiteType(record: { location?: GeoLocation; timezone?: Timezone; regulatoryDomain?: CountryEnum }) {
    return new SiteLocationSelection(record.location?.clone(), record.timezone?.clone(), record.regulatoryDomain);
  }

  static isValidLocation(selection?: SiteLocationSelection): boolean {
    return !!selection && !selection.error && !!selection.location && !!selection.country;
  }

  getAddress() {
    return this.location?.address ?? '';
  }
}
