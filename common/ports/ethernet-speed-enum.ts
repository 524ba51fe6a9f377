import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import { ApiPortSpeed } from '@common/wire/ports';

interface EthernetSpeedRecord extends EnumRecord {
  unit: string;
  /** In Mbps. */
  value?: number;
}

/** The speed of a port. `str` is the number, `unit` its unit. */
export class EthernetSpeedEnum extends EnumBase<EthernetSpeedRecord> {
  static readonly members: EthernetSpeedEnum[] = [];
  static readonly AUTO = this.addMember({ apiId: ApiPortSpeed.Auto, str: 'ethernet-speed-enum.auto.str', unit: '' });
  static readonly MBPS10 = this.addMember({
    apiId: ApiPortSpeed.Mbps10,
    value: 10,
    ...textKeys('ethernet-speed-enum.MBPS10', 'str', 'unit'),
  });
  static readonly MBPS100 = this.addMember({
    apiId: ApiPortSpeed.Mbps100,
    value: 100,
    ...textKeys('ethernet-speed-enum.MBPS100', 'str', 'unit'),
  });
  static readonly MBPS1000 = this.addMember({
    apiId: ApiPortSpeed.Mbps1000,
    value: 1000,
    ...textKeys('ethernet-speed-enum.MBPS1000', 'str', 'unit'),
  });
  static readonly MBPS2500 = this.addMember({
    apiId: ApiPortSpeed.Mbps2500,
    value: 2500,
    ...textKeys('ethernet-speed-enum.MBPS2500', 'str', 'unit'),
  });
  static readonly MBPS5000 = this.addMember({
    apiId: ApiPortSpeed.Mbps5000,
    value: 5000,
    ...textKeys('ethernet-speed-enum.MBPS5000', 'str', 'unit'),
  });
  static readonly GBPS10 = this.addMember({
    apiId: ApiPortSpeed.Gbps10,
    value: 10_000,
    ...textKeys('ethernet-speed-enum.GBPS10', 'str', 'unit'),
  });
  static readonly GBPS20 = this.addMember({
    apiId: ApiPortSpeed.Gbps20,
    value: 20_000,
    ...textKeys('ethernet-speed-enum.GBPS20', 'str', 'unit'),
  });
  static readonly GBPS25 = this.addMember({
    apiId: ApiPortSpeed.Gbps25,
    value: 25_000,
    ...textKeys('ethernet-speed-enum.GBPS25', 'str', 'unit'),
  });
  static readonly GBPS40 = this.addMember({
    apiId: ApiPortSpeed.Gbps40,
    value: 40_000,
    ...textKeys('ethernet-speed-enum.GBPS40', 'str', 'unit'),
  });
  static readonly GBPS50 = this.addMember({
    apiId: ApiPortSpeed.Gbps50,
    value: 50_000,
    ...textKeys('ethernet-speed-enum.GBPS50', 'str', 'unit'),
  });
  static readonly GBPS100 = this.addMember({
    apiId: ApiPortSpeed.Gbps100,
    value: 100_000,
    ...textKeys('ethernet-speed-enum.GBPS100', 'str', 'unit'),
  });
  static readonly UNKNOWN = this.addMember({
    apiId: ApiPortSpeed.Unknown,
    ...textKeys('ethernet-speed-enum.UNKNOWN', 'str', 'unit'),
  });

  getUnit() {
    return this.memberItem.unit;
  }

  getValueMbps() {
    return this.memberItem.value;
  }
}
