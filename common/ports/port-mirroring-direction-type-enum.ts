import { EnumBase } from '@common/core/enum-base';
import { ApiPortMirroringDirection } from '@common/wire/ports';

export class PortMirroringDirectionTypeEnum extends EnumBase {
  static readonly members: PortMirroringDirectionTypeEnum[] = [];
  static readonly BOTH = this.addMember({
    apiId: ApiPortMirroringDirection.Both,
    str: 'port-mirroring-direction-type-enum.BOTH.str',
  });
  static readonly TX = this.addMember({
    apiId: ApiPortMirroringDirection.Tx,
    str: 'port-mirroring-direction-type-enum.TX.str',
  });
  static readonly RX = this.addMember({
    apiId: ApiPortMirroringDirection.Rx,
    str: 'port-mirroring-direction-type-enum.RX.str',
  });
}
