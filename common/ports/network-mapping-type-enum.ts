import { EnumBase } from '@common/core/enum-base';
import { ApiPortNetworkMapping } from '@common/wire/ports';

/**
 * How networks are assigned to a port. The application only supports `CUSTOM`, a list of networks for each port. Older
 * devices may have other values. If the list is empty, such a value determines the networks, so it is kept until the
 * user selects networks.
 */
export class NetworkMappingTypeEnum extends EnumBase {
  static readonly members: NetworkMappingTypeEnum[] = [];
  static readonly CUSTOM = this.addMember({ apiId: ApiPortNetworkMapping.Custom });

  static readonly fallback = this.CUSTOM;
}
