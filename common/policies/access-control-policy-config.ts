/*
 * Converts the rule of a site's policy between the format of the API and an editable form. The
 * main difference lies in the destinations: the API knows only subnets, while this class keeps
 * single addresses apart, with a rule type of their own. The constructor splits them and
 * `prepareDestinations` merges them again, so a change to one has to be matched in the other. Port
 * ranges stay sorted, whether they come from a reply or through the setter.
 */
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { IpSubnet } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { ifPresent } from '@common/core/records';
import type { WiredNetworkDescription } from '@common/networks/network-description';

import { ClientsSelection } from './clients-selection';
import { NetworksSelection } from './networks-selection';
import type { PoliciesCommonData } from './policies-common-data';
import { PolicyDestinationRuleTypeEnum } from './policy-destination-rule-type-enum';
import type { PolicyRuleBody } from './policy-reply';
import { PolicySourceRule } from './policy-source-rule';
import { PolicySourceRuleTypeEnum } from './policy-source-rule-type-enum';
import { ProtocolPortRange } from './protocol-port-range';

const { IP_ADDRESSES, IP_SUBNET } = PolicyDestinationRuleTypeEnum;

/**
 * The rule of a site's policy. It defines which sources can access which destinations, or turns networks on or off.
 * Without arguments, the constructor creates the defaults of a new policy. Policies of a domain use
 * `AccessControlConfig`.
 */
export class AccessControlPolicyConfig {
  /**
   * Stays undefined if the rule has no such selection or the constructor got no common data; the
   * same holds for the two network selections.
   */
  sourceClientsSelection?: ClientsSelection;
  sourceNetworksSelection?: NetworksSelection;
  remoteSources?: PolicySourceRule;
  destinationRuleTypes: PolicyDestinationRuleTypeEnum[];
  destinationDomains: string[];
  destinationIpAddresses: IpSubnet[];
  destinationIpSubnets: IpSubnet[];
  destinationWiredNetworksSelection?: NetworksSelection<WiredNetworkDescription>;
  useApplicationCategories: boolean;
  applicationCategories: ApplicationCategoryEnum[];
  useDestinationProtocolPortRanges: boolean;
  private portRanges: ProtocolPortRange[];

  constructor(rule: PolicyRuleBody = {}, sourceRuleType?: PolicySourceRuleTypeEnum, common?: PoliciesCommonData) {
    const { INTERNET, IP_SUBNETS } = PolicySourceRuleTypeEnum;
    // Other source types, or none, leave `remoteSources` undefined, and `prepareData` then adds no
    // source subnets.
    if (sourceRuleType === INTERNET || sourceRuleType === IP_SUBNETS)
      this.remoteSources = new PolicySourceRule(rule, sourceRuleType, 'multiple');
    // The selections refer to clients and networks of the common data, so they can't be built
    // without it.
    if (common) {
      this.sourceClientsSelection = ifPresent(
        rule.clientsSelection,
        selection => new ClientsSelection(selection, common.clients),
      );
      this.sourceNetworksSelection = ifPresent(
        rule.networksSelection,
        selection => new NetworksSelection(selection, [...common.wiredNetworks, ...common.wirelessNetworks]),
      );
      this.destinationWiredNetworksSelection = ifPresent(
        rule.destinationWiredNetworksSelection,
        selection => new NetworksSelection<WiredNetworkDescription>(selection, common.wiredNetworks),
      );
    }

    const subnets = (rule.destinationIpSubnets ?? []).map(subnet => IpSubnet.fromIpSubnet(subnet));
    this.destinationIpAddresses = subnets.filter(subnet => subnet.isSingleAddress());
    this.destinationIpSubnets = subnets.filter(subnet => !subnet.isSingleAddress());
    this.destinationDomains = [...(rule.destinationDomains ?? [])];
    // Types without an enum member are dropped, because `flatMap` removes the empty array.
    this.destinationRuleTypes = (rule.destinationRuleTypes ?? []).flatMap(
      type => PolicyDestinationRuleTypeEnum.fromApiId(type) ?? [],
    );
    // The API reports single addresses under `IP_SUBNET`, so the type is derived from the content.
    // With one address and no larger subnet, `[IP_SUBNET]` becomes `[IP_ADDRESSES]`; with both it
    // becomes `[IP_SUBNET, IP_ADDRESSES]`. Without any address, the types stay as they are.
    if (this.destinationRuleTypes.includes(IP_SUBNET) && this.destinationIpAddresses.length) {
      this.destinationRuleTypes = [
        ...this.destinationRuleTypes.filter(type => type !== IP_SUBNET || this.destinationIpSubnets.length),
        IP_ADDRESSES,
      ];
    }

    this.useApplicationCategories = !!rule.useApplicationCategories;
    this.applicationCategories = (rule.applicationCategories ?? []).flatMap(
      category => ApplicationCategoryEnum.fromApiId(category) ?? [],
    );
    this.useDestinationProtocolPortRanges = !!rule.useDestinationProtocolPortRanges;
    this.portRanges = readEach(rule.destinationProtocolPortRanges, range => new ProtocolPortRange(range)).sort(
      ProtocolPortRange.comparator,
    );
  }

  get destinationProtocolPortRanges(): ProtocolPortRange[] {
    return this.portRanges;
  }

  set destinationProtocolPortRanges(ranges: readonly ProtocolPortRange[]) {
    // Sorts a copy, so the caller's array isn't changed. Assign a new array to add a range;
    // pushing to the one from the getter would bypass the sorting.
    this.portRanges = ranges.toSorted(ProtocolPortRange.comparator);
  }

  prepareData(): PolicyRuleBody {
    // Takes just the subnets from the prepared source rule. If there are none, the spread below
    // adds no key at all.
    const sourceIpSubnets = this.remoteSources?.prepareData().sourceIpSubnets;
    return {
      ...(sourceIpSubnets && { sourceIpSubnets }),
      clientsSelection: this.sourceClientsSelection?.prepareData(),
      networksSelection: this.sourceNetworksSelection?.prepareData(),
      ...this.prepareDestinations(),
      useApplicationCategories: this.useApplicationCategories,
      applicationCategories: this.applicationCategories.flatMap(category => category.getApiId() ?? []).map(String),
      useDestinationProtocolPortRanges: this.useDestinationProtocolPortRanges,
      destinationProtocolPortRanges: this.portRanges.map(range => range.prepareData()),
    };
  }

  /** Converts the destinations to the format of the API, which represents single addresses as subnets. */
  private prepareDestinations(): PolicyRuleBody {
    const has = (type: PolicyDestinationRuleTypeEnum) => this.destinationRuleTypes.includes(type);
    // If neither type is chosen, both lists are sent, so entries survive although they don't limit
    // the rule. As soon as one of the types is chosen, the list of the other is left out unless it
    // is chosen too.
    const isLimited = has(IP_SUBNET) || has(IP_ADDRESSES);
    // Both types can map to `IP_SUBNET`, as with `[IP_SUBNET, IP_ADDRESSES]`, so the `Set` below
    // is needed to send it once.
    const types = this.destinationRuleTypes.map(type => (type === IP_ADDRESSES ? IP_SUBNET : type));
    const subnets = [
      ...(!isLimited || has(IP_SUBNET) ? this.destinationIpSubnets : []),
      ...(!isLimited || has(IP_ADDRESSES) ? this.destinationIpAddresses : []),
    ];
    return {
      destinationRuleTypes: [...new Set(types.map(type => String(type.getApiId())))],
      destinationDomains: [...this.destinationDomains],
      // used only for new policies, like `clientMacAddresses` of `Policy`
      destinationServiceIds: [],
      destinationIpSubnets: subnets.map(subnet => subnet.prepareData({ forceAsSubnet: true })),
      destinationWiredNetworksSelection: this.destinationWiredNetworksSelection?.prepareData(),
    };
  }
}
