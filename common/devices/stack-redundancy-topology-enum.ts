import { EnumBase } from '@common/core/enum-base';
import { ApiStackTopology } from '@common/wire/devices';

/** How the members of a switch stack are cabled. */
export class StackRedundancyTopologyEnum extends EnumBase {
  static readonly members: StackRedundancyTopologyEnum[] = [];
  static readonly CHAIN = this.addMember({ apiId: ApiStackTopology.Chain });
  static readonly RING = this.addMember({ apiId: ApiStackTopology.Ring });
}
