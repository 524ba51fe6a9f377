import { ApiCountryCode } from '@common/wire/countries';

import { Countries } from './countries';
import { EnumBase } from './enum-base';

/** Countries by their two-letter codes. The names come from `Countries`, not from the translation keys. */
export class CountryEnum extends EnumBase {
  static readonly members: CountryEnum[] = [];
  static {
    for (const apiId of Object.values(ApiCountryCode)) this.addMember({ apiId });
  }
  static readonly DEFAULT = this.fromApiId(ApiCountryCode.US)!;

  static override fromId(id?: string): CountryEnum {
    return this.findById(id) ?? this.DEFAULT;
  }

  static getSortedCountries(): CountryEnum[] {
    return [...this.members].sort((a, b) => a.getStr().localeCompare(b.getStr()));
  }

  override getStr() {
    return Countries.getCountryName(String(this.getApiId())) ?? '';
  }

  override toString() {
    return this.getStr();
  }
}
