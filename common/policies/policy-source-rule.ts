import { IpSubnet } from '@common/core/ip-subnet';

import type { PolicyRuleBody } from './policy-reply';
import { PolicySourceRuleTypeEnum } from './policy-source-rule-type-enum';

/** The remote sources of a rule: the whole internet, or certain IP addresses and subnets. */
export class PolicySourceRule {
  /** Set only if the rule can't combine several types of sources. */
  singleSourceRuleType?: PolicySourceRuleTypeEnum;
  multiSourceRuleTypes: PolicySourceRuleTypeEnum[];
  ipAddresses: IpSubnet[];
  ipSubnets: IpSubnet[];

  constructor(
    { sourceIpSubnets = [], sourceIpAddresses = [] }: PolicyRuleBody,
    sourceRuleType: PolicySourceRuleTypeEnum,
    readonly sourceType: 'single' | 'multiple',
  ) {
    const { IP_ADDRESSES, IP_SUBNETS, UNKNOWN } = PolicySourceRuleTypeEnum;
    const sources = sourceIpSubnets.length ? sourceIpSubnets : sourceIpAddresses.map(network => ({ network }));
    const subnets = sources.map(source => IpSubnet.fromIpSubnet(source));
    const isSingle = sourceType === 'single';
    const isAddress = (subnet: IpSubnet) => (isSingle ? subnets : [subnet]).every(one => one.isSingleAddress());
    this.ipAddresses = subnets.filter(isAddress);
    this.ipSubnets = subnets.filter(subnet => !isAddress(subnet));

    if (isSingle) {
      const hasAddresses = this.ipAddresses.length && (sourceRuleType === IP_SUBNETS || sourceRuleType === UNKNOWN);
      this.singleSourceRuleType = hasAddresses ? IP_ADDRESSES : sourceRuleType;
      this.multiSourceRuleTypes = [this.singleSourceRuleType];
    } else {
      const types = [
        ...(this.ipAddresses.length ? [IP_ADDRESSES] : []),
        ...(this.ipSubnets.length || !this.ipAddresses.length ? [IP_SUBNETS] : []),
      ];
      this.multiSourceRuleTypes = sourceRuleType === IP_SUBNETS ? types : [];
    }
  }

  prepareData(): Pick<PolicyRuleBody, 'sourceRuleType' | 'sourceIpSubnets'> {
    const { IP_ADDRESSES, IP_SUBNETS } = PolicySourceRuleTypeEnum;
    const has = (type: PolicySourceRuleTypeEnum) => this.multiSourceRuleTypes.includes(type);
    const isLimited = has(IP_SUBNETS) || has(IP_ADDRESSES);
    const sources = [
      ...(!isLimited || has(IP_SUBNETS) ? this.ipSubnets : []),
      ...(!isLimited || has(IP_ADDRESSES) ? this.ipAddresses : []),
    ];
    return {
      sourceRuleType: (isLimited ? IP_SUBNETS : this.singleSourceRuleType)?.getApiId() as string | undefined,
      sourceIpSubnets: sources.map(source => source.prepareData({ forceAsSubnet: true })),
    };
  }
}
