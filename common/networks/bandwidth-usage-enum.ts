import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface BandwidthUsageRecord extends EnumRecord {
  /** In Mbps. */
  value: number;
}

/** The bandwidth limits that the user can choose. */
export class BandwidthUsageEnum extends EnumBase<BandwidthUsageRecord> {
  static readonly members: BandwidthUsageEnum[] = [];
  static readonly LIMIT_1_GBPS = this.addMember({
    id: '1Gb',
    value: 1000,
    str: 'bandwidth-usage-enum.LIMIT_1_GBPS.str',
    sortRank: 11,
  });
  static readonly LIMIT_750_MBPS = this.addMember({
    id: '750Mbps',
    value: 750,
    str: 'bandwidth-usage-enum.LIMIT_750_MBPS.str',
    sortRank: 10,
  });
  static readonly LIMIT_500_MBPS = this.addMember({
    id: '500Mbps',
    value: 500,
    str: 'bandwidth-usage-enum.LIMIT_500_MBPS.str',
    sortRank: 9,
  });
  static readonly LIMIT_250_MBPS = this.addMember({
    id: '250Mbps',
    value: 250,
    str: 'bandwidth-usage-enum.LIMIT_250_MBPS.str',
    sortRank: 8,
  });
  static readonly LIMIT_100_MBPS = this.addMember({
    id: '100Mbps',
    value: 100,
    str: 'bandwidth-usage-enum.LIMIT_100_MBPS.str',
    sortRank: 7,
  });
  static readonly LIMIT_50_MBPS = this.addMember({
    id: '50Mbps',
    value: 50,
    str: 'bandwidth-usage-enum.LIMIT_50_MBPS.str',
    sortRank: 6,
  });
  static readonly LIMIT_25_MBPS = this.addMember({
    id: '25Mbps',
    value: 25,
    str: 'bandwidth-usage-enum.LIMIT_25_MBPS.str',
    sortRank: 5,
  });
  static readonly LIMIT_10_MBPS = this.addMember({
    id: '10Mbps',
    value: 10,
    str: 'bandwidth-usage-enum.LIMIT_10_MBPS.str',
    sortRank: 4,
  });
  static readonly LIMIT_5_MBPS = this.addMember({
    id: '5Mbps',
    value: 5,
    str: 'bandwidth-usage-enum.LIMIT_5_MBPS.str',
    sortRank: 3,
  });
  static readonly LIMIT_3_MBPS = this.addMember({
    id: '3Mbps',
    value: 3,
    str: 'bandwidth-usage-enum.LIMIT_3_MBPS.str',
    sortRank: 2,
  });
  static readonly LIMIT_2_MBPS = this.addMember({
    id: '2Mbps',
    value: 2,
    str: 'bandwidth-usage-enum.LIMIT_2_MBPS.str',
    sortRank: 1,
  });
  static readonly LIMIT_1_MBPS = this.addMember({
    id: '1Mbps',
    value: 1,
    str: 'bandwidth-usage-enum.LIMIT_1_MBPS.str',
    sortRank: 0,
  });

  static fromValue(mbps: number) {
    return this.members.find(member => member.getValue() === mbps);
  }

  static getAscendingMembers() {
    return [...this.members].sort((a, b) => a.compareTo(b));
  }

  static getStepValues(maxMbps = Infinity) {
    return this.getAscendingMembers()
      .map(member => member.getValue())
      .filter(value => value <= maxMbps);
  }

  static getMaxConfigurableValue(limitMbps: number) {
    return Math.min(limitMbps, this.LIMIT_1_GBPS.getValue());
  }

  getValue() {
    return this.memberItem.value;
  }
}
