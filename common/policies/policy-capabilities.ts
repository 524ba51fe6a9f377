import { compareComparable } from '@common/core/comparators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { memberOf } from '@common/wire/member-of';
import { ApiPolicyRequirement } from '@common/wire/policies';

import { PolicyActionEnum } from './policy-action-enum';
import { PolicyCategoryEnum } from './policy-category-enum';
import { PolicyDestinationRuleTypeEnum } from './policy-destination-rule-type-enum';
import { PolicySourceRuleTypeEnum } from './policy-source-rule-type-enum';
import { PolicyTypeEnum } from './policy-type-enum';

export interface PolicyActionCapabilitiesReply {
  action?: string;
  policyType?: string;
  sourceRuleType?: string;
  destinationRuleTypes?: string[];
  /** The types of source networks: "wired", "wireless" or both. */
  sourceNetworkTypes?: string[];
  sourceProtocolPortRange?: string;
  destinationProtocolPortRange?: string;
  applicationCategories?: boolean;
  schedule?: boolean;
}

export interface PolicyCapabilitiesReply {
  maxLengthOfPolicyNames?: number;
  maxPolicies?: number;
  maxItemsOnFirewallPolicyListAttributes?: number;
  actionCapabilities?: PolicyActionCapabilitiesReply[];
}

const { Forbidden, Mandatory, Optional } = ApiPolicyRequirement;

/**
 * A combination of policy type, action and source type that the service supports, and the options for this combination,
 * such as destinations and ports.
 */
export class PolicyActionCapabilitiesType {
  readonly action: PolicyActionEnum;
  readonly policyType: PolicyTypeEnum;
  readonly sourceRuleType: PolicySourceRuleTypeEnum;
  readonly destinationRuleTypes: PolicyDestinationRuleTypeEnum[];
  readonly sourceNetworkTypes: readonly string[];
  readonly sourceProtocolPortRange: ApiPolicyRequirement;
  readonly destinationProtocolPortRange: ApiPolicyRequirement;
  readonly applicationCategories: boolean;
  readonly schedule: boolean;

  constructor(private readonly reply: PolicyActionCapabilitiesReply) {
    const { IP_ADDRESSES, IP_SUBNET } = PolicyDestinationRuleTypeEnum;
    const destinations = (reply.destinationRuleTypes ?? []).flatMap(
      type => PolicyDestinationRuleTypeEnum.fromApiId(type) ?? [],
    );
    this.action = PolicyActionEnum.fromApiId(reply.action);
    this.policyType = PolicyTypeEnum.fromApiId(reply.policyType);
    this.sourceRuleType = PolicySourceRuleTypeEnum.fromApiId(reply.sourceRuleType);
    // the API represents single addresses as subnets: if it supports subnets, it also supports addresses
    this.destinationRuleTypes = destinations.includes(IP_SUBNET)
      ? distinct([...destinations, IP_ADDRESSES])
      : destinations;
    this.sourceNetworkTypes = reply.sourceNetworkTypes ?? [];
    this.sourceProtocolPortRange = memberOf(ApiPolicyRequirement, reply.sourceProtocolPortRange) ?? Forbidden;
    this.destinationProtocolPortRange = memberOf(ApiPolicyRequirement, reply.destinationProtocolPortRange) ?? Forbidden;
    this.applicationCategories = !!reply.applicationCategories;
    this.schedule = !!reply.schedule;
  }

  /** Returns the options that both combinations support. */
  intersectWith(other: PolicyActionCapabilitiesType) {
    return new PolicyActionCapabilitiesType({
      ...this.reply,
      sourceNetworkTypes: this.sourceNetworkTypes.filter(type => other.sourceNetworkTypes.includes(type)),
      sourceProtocolPortRange: getMostRestrictiveRequirementStatus(
        this.sourceProtocolPortRange,
        other.sourceProtocolPortRange,
      ),
      destinationProtocolPortRange: getMostRestrictiveRequirementStatus(
        this.destinationProtocolPortRange,
        other.destinationProtocolPortRange,
      ),
      applicationCategories: this.applicationCategories && other.applicationCategories,
      schedule: this.schedule && other.schedule,
    });
  }
}

/** What the service supports in policies. For new policies, the forms offer only these options. */
export class PolicyCapabilities {
  readonly maxLengthOfPolicyNames: number;
  readonly maxPolicies: number;
  /** The maximum number of entries in each list of a policy, such as domains or clients. */
  readonly maxItemsOnFirewallPolicyListAttributes: number;
  /**
   * The supported combinations in the order of the response: the first entry for a policy type contains the defaults of
   * a new policy.
   */
  readonly actionCapabilities: readonly PolicyActionCapabilitiesType[];

  constructor(reply?: PolicyCapabilitiesReply | null) {
    this.maxLengthOfPolicyNames = reply?.maxLengthOfPolicyNames ?? 48;
    this.maxPolicies = reply?.maxPolicies ?? 32;
    this.maxItemsOnFirewallPolicyListAttributes = reply?.maxItemsOnFirewallPolicyListAttributes ?? 32;
    this.actionCapabilities = (reply?.actionCapabilities ?? [])
      .flatMap(toCapabilities)
      .filter(({ policyType }) => policyType !== PolicyTypeEnum.UNKNOWN);
  }

  getAvailablePolicyTypes() {
    return distinct(this.actionCapabilities.map(({ policyType }) => policyType)).sort((a, b) =>
      a.getCategory().compareTo(b.getCategory()),
    );
  }

  getAvailableCategoryPolicyTypes(category: PolicyCategoryEnum) {
    return this.getAvailablePolicyTypes().filter(type => type.getCategory() === category);
  }

  getFirstAvailablePolicyType() {
    return this.getAvailablePolicyTypes().at(0) ?? PolicyTypeEnum.UNKNOWN;
  }

  getAvailableActions(policyType: PolicyTypeEnum) {
    return distinct(this.getPolicyTypeCapabilities(policyType).map(({ action }) => action)).sort(compareComparable);
  }

  getFirstAvailableAction(policyType: PolicyTypeEnum) {
    return this.getPolicyTypeCapabilities(policyType).at(0)?.action ?? PolicyActionEnum.UNKNOWN;
  }

  getFirstAvailableSourceRuleType(policyType: PolicyTypeEnum) {
    return this.getPolicyTypeCapabilities(policyType).at(0)?.sourceRuleType ?? PolicySourceRuleTypeEnum.UNKNOWN;
  }

  getPolicyTypeActionCapabilities(
    policyType: PolicyTypeEnum,
    action: PolicyActionEnum,
    source: PolicySourceRuleTypeEnum,
  ) {
    return this.getActionCapabilities(action, source).filter(one => one.policyType === policyType);
  }

  /** Returns the supported combinations for an action, or for an action with a certain source type. */
  getActionCapabilities(action: PolicyActionEnum, source?: PolicySourceRuleTypeEnum) {
    return this.actionCapabilities.filter(one => one.action === action && (!source || one.sourceRuleType === source));
  }

  /** Returns what the service supports for a rule. If several combinations match, returns what all of them support. */
  getActionCapability(
    policyType: PolicyTypeEnum,
    action: PolicyActionEnum,
    source: PolicySourceRuleTypeEnum,
    destinations: readonly PolicyDestinationRuleTypeEnum[] = [],
  ) {
    const isMatching = (types: readonly PolicyDestinationRuleTypeEnum[]) =>
      destinations.length ? types.some(type => destinations.includes(type)) : !types.length;
    const matching = this.getPolicyTypeActionCapabilities(policyType, action, source).filter(
      ({ destinationRuleTypes }) => isMatching(destinationRuleTypes),
    );
    return matching.length ? matching.reduce((all, one) => all.intersectWith(one)) : undefined;
  }

  /** Returns the types of sources that the action supports, for one policy type or for all policy types. */
  getAvailableSourceRuleTypes(action: PolicyActionEnum, policyType?: PolicyTypeEnum) {
    const capabilities = this.getActionCapabilities(action).filter(one => !policyType || one.policyType === policyType);
    return distinct(capabilities.map(({ sourceRuleType }) => sourceRuleType)).sort(compareComparable);
  }

  getAvailableSourceNetworkTypes(
    policyType: PolicyTypeEnum,
    action: PolicyActionEnum,
    source: PolicySourceRuleTypeEnum,
  ) {
    return distinct(
      this.getPolicyTypeActionCapabilities(policyType, action, source).flatMap(
        ({ sourceNetworkTypes }) => sourceNetworkTypes,
      ),
    );
  }

  /** Returns the destinations that can be combined with the given types of source networks. */
  getAvailableDestinationRuleTypes(
    policyType: PolicyTypeEnum,
    action: PolicyActionEnum,
    source: PolicySourceRuleTypeEnum,
    networkTypes: 'all' | readonly string[],
  ) {
    const all = this.getPolicyTypeActionCapabilities(policyType, action, source);
    const wanted =
      networkTypes === 'all' ? this.getAvailableSourceNetworkTypes(policyType, action, source) : networkTypes;
    const matching =
      source === PolicySourceRuleTypeEnum.NETWORKS
        ? all.filter(one => wanted.every(type => one.sourceNetworkTypes.includes(type)))
        : all;
    return distinct(
      (matching.length ? matching : all).flatMap(({ destinationRuleTypes }) => destinationRuleTypes),
    ).sort(compareComparable);
  }

  isSupportedConfiguration(
    policyType: PolicyTypeEnum,
    action: PolicyActionEnum,
    source: PolicySourceRuleTypeEnum,
    networkTypes: 'all' | readonly string[],
    destinations: readonly PolicyDestinationRuleTypeEnum[],
  ) {
    const available = this.getAvailableDestinationRuleTypes(policyType, action, source, networkTypes);
    return destinations.every(type => available.includes(type));
  }

  private getPolicyTypeCapabilities(policyType: PolicyTypeEnum) {
    return this.actionCapabilities.filter(one => one.policyType === policyType);
  }
}

function getMostRestrictiveRequirementStatus(...requirements: ApiPolicyRequirement[]) {
  return [Forbidden, Mandatory].find(requirement => requirements.includes(requirement)) ?? Optional;
}

function toCapabilities(reply: PolicyActionCapabilitiesReply) {
  try {
    return new PolicyActionCapabilitiesType(reply);
  } catch (error) {
    new Logger().error(`Failed to initialize a policy capability: ${describeError(error)}`);
    return [];
  }
}

function distinct<T>(list: readonly T[]) {
  return [...new Set(list)];
}
