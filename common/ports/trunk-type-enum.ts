import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiTrunkType } from '@common/wire/ports';

export class TrunkTypeEnum extends EnumBase {
  static readonly members: TrunkTypeEnum[] = [];
  static readonly STATIC = this.addMember({
    apiId: ApiTrunkType.Static,
    ...textKeys('trunk-type-enum.STATIC', 'str', 'description'),
  });
  static readonly LACP = this.addMember({
    apiId: ApiTrunkType.Lacp,
    ...textKeys('trunk-type-enum.LACP', 'str', 'description'),
  });

  static readonly fallback = this.STATIC;
}
