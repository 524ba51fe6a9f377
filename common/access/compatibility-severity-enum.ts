import { EnumBase } from '@common/core/enum-base';
import { ApiCompatibilitySeverity } from '@common/wire/access';

/** How well this version of the application supports a site, or how well a device can replace another one. */
export class CompatibilitySeverityEnum extends EnumBase {
  static readonly members: CompatibilitySeverityEnum[] = [];
  static readonly COMPATIBLE = this.addMember({
    apiId: ApiCompatibilitySeverity.Compatible,
    str: 'device-compatibility-severity-enum.COMPATIBLE.str',
  });
  static readonly PARTIALLY_COMPATIBLE = this.addMember({
    apiId: ApiCompatibilitySeverity.PartiallyCompatible,
    str: 'device-compatibility-severity-enum.PARTIALLY_COMPATIBLE.str',
  });
  static readonly INCOMPATIBLE = this.addMember({
    apiId: ApiCompatibilitySeverity.Incompatible,
    str: 'device-compatibility-severity-enum.INCOMPATIBLE.str',
  });

  static readonly fallback = this.COMPATIBLE;
}
