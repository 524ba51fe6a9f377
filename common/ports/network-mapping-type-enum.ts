import { EnumBase } from '@common/core/enum-base';
import { ApiPortNetworkMapping } from '@common/wire/ports';

/** How networks are assigned to a port. Always one by one, even if an older device returns something else. */
export class NetworkMappingTypeEnum extends EnumBase {
  static readonly members: NetworkMappingTypeEnum[] = [];
  static readonly CUSTOM = this.addMember({ apiId: ApiPortNetworkMapping.Custom });

  static readonly fallback = this.CUSTOM;
}
