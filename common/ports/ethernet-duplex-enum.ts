import { EnumBase } from '@common/core/enum-base';
import { ApiDuplex } from '@common/wire/ports';

export class EthernetDuplexEnum extends EnumBase {
  static readonly members: EthernetDuplexEnum[] = [];
  static readonly FULL = this.addMember({ apiId: ApiDuplex.Full, str: 'ethernet-duplex-enum.FULL.str' });
  static readonly HALF = this.addMember({ apiId: ApiDuplex.Half, str: 'ethernet-duplex-enum.HALF.str' });
}
