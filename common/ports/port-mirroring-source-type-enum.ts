import { EnumBase } from '@common/core/enum-base';
import { ApiPortMirroringSource } from '@common/wire/ports';

export class PortMirroringSourceTypeEnum extends EnumBase {
  static readonly members: PortMirroringSourceTypeEnum[] = [];
  static readonly NETWORK = this.addMember({
    apiId: ApiPortMirroringSource.Network,
    str: 'port-mirroring-source-type-enum.NETWORK.str',
  });
  static readonly PORTS = this.addMember({
    apiId: ApiPortMirroringSource.Ports,
    str: 'port-mirroring-source-type-enum.PORTS.str',
  });
}
