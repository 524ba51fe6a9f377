import { EnumBase } from '@common/core/enum-base';
import { ApiPoeType } from '@common/wire/ports';

export class PoeTypeEnum extends EnumBase {
  static readonly members: PoeTypeEnum[] = [];
  static readonly POE = this.addMember({ apiId: ApiPoeType.Poe, str: 'poe-type-enum.POE.str' });
  static readonly POE_PLUS = this.addMember({ apiId: ApiPoeType.PoePlus, str: 'poe-type-enum.POE_PLUS.str' });
  static readonly POE_PLUS_PLUS = this.addMember({
    apiId: ApiPoeType.PoePlusPlus,
    str: 'poe-type-enum.POE_PLUS_PLUS.str',
  });
  static readonly UNKNOWN = this.addMember({ apiId: ApiPoeType.Unknown, str: 'poe-type-enum.UNKNOWN.str' });
}
