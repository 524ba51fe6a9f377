import { EnumBase } from '@common/core/enum-base';
import { ApiPolicySourceRuleType } from '@common/wire/policies';

/**
 * The types of sources in a rule. `IP_ADDRESSES` exists only in this application, because the API represents single
 * addresses as subnets.
 */
export class PolicySourceRuleTypeEnum extends EnumBase {
  static readonly members: PolicySourceRuleTypeEnum[] = [];
  static readonly INTERNET = this.addMember({
    apiId: ApiPolicySourceRuleType.Internet,
    str: 'policy-source-rule-type-enum.INTERNET.str',
    sortRank: 0,
  });
  static readonly CLIENTS = this.addMember({
    apiId: ApiPolicySourceRuleType.Clients,
    str: 'policy-source-rule-type-enum.CLIENTS.str',
    sortRank: 3,
  });
  static readonly IP_ADDRESSES = this.addMember({
    id: 'ipAddresses',
    str: 'policy-source-rule-type-enum.IP_ADDRESSES.str',
    sortRank: 2,
  });
  static readonly NETWORKS = this.addMember({
    apiId: ApiPolicySourceRuleType.Network,
    str: 'policy-source-rule-type-enum.NETWORKS.str',
    sortRank: 4,
  });
  static readonly IP_SUBNETS = this.addMember({
    apiId: ApiPolicySourceRuleType.IpSubnet,
    str: 'policy-source-rule-type-enum.IP_SUBNETS.str',
    sortRank: 1,
  });
  static readonly UNKNOWN = this.addMember({
    id: 'unknown',
    str: 'global-common.unknown',
    svgIcon: 'status_unknown',
    sortRank: 5,
  });

  /**
   * `fromApiId` returns this member for values that this version doesn't know. For a missing value, it returns
   * `IP_ADDRESSES`, the first member without an `apiId`.
   */
  static readonly fallback = this.UNKNOWN;
}
