import { Injectable } from '@angular/core';
import { ApiPathEnum } from '@common/backend/http-constants';
import { RestDatasource } from '@common/backend/rest.datasource';
import { CountryEnum } from '@common/core/country-enum';

interface SupportedCountriesRecord {
  countryCode?: string;
  supportedCountryCodes?: string[] | null;
}

/** The countries in which the service is available, and the country that it has detected for the user. */
export class SupportedCountries {
  readonly countryCode?: CountryEnum;
  /** Sorted by their names in the current language. */
  readonly supportedCountryCodes: CountryEnum[];

  constructor({ countryCode, supportedCountryCodes }: SupportedCountriesRecord = {}) {
    this.countryCode = CountryEnum.fromApiId(countryCode);
    this.supportedCountryCodes = (supportedCountryCodes ?? [])
      .map(code => CountryEnum.fromApiId(code))
      .filter(country => country !== undefined)
      .sort((a, b) => a.getStr().localeCompare(b.getStr()));
  }

  getCountryCode() {
    return this.countryCode;
  }

  getSupportedCountryCodesSorted() {
    return this.supportedCountryCodes;
  }
}

@Injectable({ providedIn: 'root' })
export class CustomerCountryDatasource extends RestDatasource<SupportedCountries> {
  protected readonly resourcePath = 'country';
  protected readonly objectType = SupportedCountries;
  protected override siteRelated = false;
  protected override apiPrefix = ApiPathEnum.PUBLIC;
}
