/*
 * Converts the rule of a domain's policy between the format of the API and two groups of wired
 * networks. Group one corresponds to the source of the rule and group two to its destination. The
 * constructor looks up the networks of both groups in the common data, and `prepareData` turns
 * them back into selections. The type, action and rule types of the policy are fixed.
 */
import type { WiredNetworkDescription } from '@common/networks/network-description';
import {
  ApiPolicyAction,
  ApiPolicyDestinationRuleType,
  ApiPolicySourceRuleType,
  ApiPolicyType,
} from '@common/wire/policies';

import type { AccessControlPolicyConfig } from './access-control-policy-config';
import { NetworksSelection } from './networks-selection';
import type { PoliciesCommonData } from './policies-common-data';
import { PolicyDestinationRuleTypeEnum } from './policy-destination-rule-type-enum';
import type { PolicyBody, PolicyRuleBody } from './policy-reply';

/**
 * The rule of a domain's policy, which connects wired networks of the domain's main site with wired networks of one
 * other site. Policies of a site use `AccessControlPolicyConfig`.
 */
export class AccessControlConfig {
  /**
   * Constant, since such a rule has no other kind of destination; `prepareData` sends the matching
   * API value.
   */
  readonly destinationRuleTypes = [PolicyDestinationRuleTypeEnum.WIRED_NETWORK];
  /** Networks of the main site. */
  wiredNetworksGroupOne: WiredNetworkDescription[];
  /** Networks of the other site. */
  wiredNetworksGroupTwo: WiredNetworkDescription[];

  constructor(rule: PolicyRuleBody = {}, common?: PoliciesCommonData) {
    // Both groups are looked up among the same wired networks, so the rule alone decides which
    // network belongs to which group.
    const getNetworks = (selection: PolicyRuleBody['networksSelection']) =>
      new NetworksSelection(selection, common?.wiredNetworks).getSpecificSelection();
    this.wiredNetworksGroupOne = getNetworks(rule.networksSelection);
    this.wiredNetworksGroupTwo = getNetworks(rule.destinationWiredNetworksSelection);
  }

  static fromAccessControlConfigType(config: AccessControlPolicyConfig) {
    // Assigning to a new instance keeps the methods of the class, such as `prepareData`. A missing
    // selection becomes an empty group.
    return Object.assign(new AccessControlConfig(), {
      wiredNetworksGroupOne: config.sourceNetworksSelection?.getSpecificWiredNetworksSelection() ?? [],
      wiredNetworksGroupTwo: config.destinationWiredNetworksSelection?.getSpecificSelection() ?? [],
    });
  }

  prepareData(): PolicyBody {
    // The networks are the only part that varies between rules.
    return {
      policyType: ApiPolicyType.NetworkRouting,
      action: ApiPolicyAction.Allow,
      sourceRuleType: ApiPolicySourceRuleType.Network,
      networksSelection: NetworksSelection.fromNetworkDescriptions(this.wiredNetworksGroupOne).prepareData(),
      destinationRuleTypes: [ApiPolicyDestinationRuleType.WiredNetwork],
      destinationWiredNetworksSelection: NetworksSelection.fromNetworkDescriptions(
        this.wiredNetworksGroupTwo,
      ).prepareData(),
    };
  }
}
