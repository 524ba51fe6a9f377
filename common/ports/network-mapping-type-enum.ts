import { EnumBase } from '@common/core/enum-base';
import { ApiPortNetworkMapping } from '@common/wire/ports';

/** How a port is given its networks: one by one, whatever an older device replies. */
export class NetworkMappingTypeEnum extends EnumBase {
  static readonly members: NetworkMappingTypeEnum[] = [];
  static readonly CUSTOM = this.addMember({ apiId: ApiPortNetworkMapping.Custom });

  static readonly usual = this.CUSTOM;
}
