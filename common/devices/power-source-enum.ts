import { EnumBase } from '@common/core/enum-base';
import { ApiPowerSource } from '@common/wire/devices';

export class PowerSourceEnum extends EnumBase {
  static readonly members: PowerSourceEnum[] = [];
  static readonly UNKNOWN = this.addMember({ apiId: ApiPowerSource.Unknown, str: 'power-source-enum.UNKNOWN.str' });
  static readonly AC_DC = this.addMember({ apiId: ApiPowerSource.AcDc, str: 'power-source-enum.AC_DC.str' });
  static readonly POE = this.addMember({ apiId: ApiPowerSource.Poe, str: 'power-source-enum.POE.str' });
}
