import { EnumBase } from '@common/core/enum-base';
import { ApiLocationError } from '@common/wire/sites';

/** Why a location can't be used for a site. */
export class LocationServiceErrorEnum extends EnumBase {
  static readonly members: LocationServiceErrorEnum[] = [];
  static readonly UNSUPPORTED_COUNTRY = this.addMember({
    apiId: ApiLocationError.UnsupportedCountry,
    str: 'location-service-error-enum.UNSUPPORTED_COUNTRY.str',
  });
  static readonly INCOMPATIBLE_SKU = this.addMember({
    apiId: ApiLocationError.IncompatibleSku,
    str: 'location-service-error-enum.INCOMPATIBLE_SKU.str',
  });
  static readonly UNKNOWN_LOCATION = this.addMember({
    apiId: ApiLocationError.UnknownLocation,
    str: 'location-service-error-enum.UNKNOWN_LOCATION.str',
  });

  /** Returns `UNKNOWN_LOCATION` for reasons that this version doesn't know, and `undefined` if there is no reason. */
  static override fromApiId(apiId?: string) {
    return apiId ? (this.findByApiId(apiId) ?? this.UNKNOWN_LOCATION) : undefined;
  }
}
