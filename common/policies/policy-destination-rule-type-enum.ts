import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiPolicyDestinationRuleType } from '@common/wire/policies';

interface PolicyDestinationRuleTypeRecord extends EnumRecord {
  /** Whether a rule can combine this type with others. */
  isMultiDestinationsSupported?: boolean;
  /** Whether the user has to enter or select the destinations of this type. */
  requiresEntitySelection?: boolean;
}

/**
 * The types of destinations in a rule. `IP_ADDRESSES` exists only in this application, because the API represents
 * single addresses as subnets.
 */
export class PolicyDestinationRuleTypeEnum extends EnumBase<PolicyDestinationRuleTypeRecord> {
  static readonly members: PolicyDestinationRuleTypeEnum[] = [];

  static readonly DOMAINS = this.addMember({
    apiId: ApiPolicyDestinationRuleType.Domains,
    str: 'policy-destination-rule-type-enum.DOMAINS.str',
    isMultiDestinationsSupported: true,
    requiresEntitySelection: true,
    sortRank: 2,
  });

  static readonly IP_ADDRESS = this.addMember({
    apiId: ApiPolicyDestinationRuleType.IpAddress,
    str: 'policy-destination-rule-type-enum.IP_ADDRESS.str',
    sortRank: 4,
  });

  static readonly IP_ADDRESSES = this.addMember({
    id: 'ipAddresses',
    str: 'policy-destination-rule-type-enum.IP_ADDRESSES.str',
    isMultiDestinationsSupported: true,
    requiresEntitySelection: true,
    sortRank: 5,
  });

  static readonly WIRED_NETWORK = this.addMember({
    apiId: ApiPolicyDestinationRuleType.WiredNetwork,
    str: 'policy-destination-rule-type-enum.WIRED_NETWORK.str',
    sortRank: 6,
  });

  static readonly IP_SUBNET = this.addMember({
    apiId: ApiPolicyDestinationRuleType.IpSubnet,
    str: 'policy-destination-rule-type-enum.IP_SUBNET.str',
    isMultiDestinationsSupported: true,
    requiresEntitySelection: true,
    sortRank: 3,
  });

  static readonly INTERNET = this.addMember({
    apiId: ApiPolicyDestinationRuleType.Internet,
    str: 'policy-destination-rule-type-enum.INTERNET.str',
    isMultiDestinationsSupported: true,
    sortRank: 0,
  });

  static readonly SAME_NETWORK = this.addMember({
    apiId: ApiPolicyDestinationRuleType.SameNetwork,
    str: 'policy-destination-rule-type-enum.SAME_NETWORK.str',
    isMultiDestinationsSupported: true,
    sortRank: 1,
  });

  isMultiDestinationsSupported() {
    return this.memberItem.isMultiDestinationsSupported ?? false;
  }

  requiresEntitySelection() {
    return this.memberItem.requiresEntitySelection ?? false;
  }
}
