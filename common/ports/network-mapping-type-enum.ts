import { EnumBase } from '@common/core/enum-base';
import { ApiPortNetworkMapping } from '@common/wire/ports';

/**
 * How networks are assigned to a port. This version only supports `CUSTOM`, a list of networks for each port. Other
 * values of older devices are read as `CUSTOM`.
 */
export class NetworkMappingTypeEnum extends EnumBase {
  static readonly members: NetworkMappingTypeEnum[] = [];
  static readonly CUSTOM = this.addMember({ apiId: ApiPortNetworkMapping.Custom });

  static readonly fallback = this.CUSTOM;
}
