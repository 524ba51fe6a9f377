import { copyToEdit } from '@common/backend/copy-to-edit';
import type { PoliciesContext } from '@common/backend/selected-entities';
import { readEach } from '@common/core/lists';

import { AccessControlPolicy } from './access-control-policy';
import { PoliciesCommonData, PoliciesCommonReply } from './policies-common-data';
import { Policy } from './policy';
import { PolicyPositionEnum } from './policy-position-enum';
import type { PolicyReply } from './policy-reply';

export interface PoliciesReply extends PoliciesCommonReply {
  policies?: PolicyReply[];
  isApiVersionIncompatible?: boolean;
  /** The policies that match the filter of the request. Missing if the request has no filter. */
  filteredPolicyIds?: string[];
}

const SITE_WITHOUT_DOMAIN: PoliciesContext = { contextType: 'site', sitesDomainName: '' };

/** The policies of a site or a domain. They are saved together. Policies higher in the list take precedence. */
export class PolicyContainer {
  readonly isApiVersionIncompatible: boolean;
  readonly policiesCommon: PoliciesCommonData;
  policies: Policy[];

  constructor(
    readonly rawData: PoliciesReply = {},
    readonly context = SITE_WITHOUT_DOMAIN,
  ) {
    this.isApiVersionIncompatible = !!rawData.isApiVersionIncompatible;
    this.policiesCommon = new PoliciesCommonData(rawData);
    const PolicyType = context.contextType === 'sitesDomain' ? AccessControlPolicy : Policy;
    this.policies = readEach(rawData.policies, policy => new PolicyType(policy, this.policiesCommon));
  }

  getEntity(id: string) {
    return this.policies.find(policy => policy.id === id);
  }

  getSortedEntities() {
    return this.policies;
  }

  getFilteredEntities() {
    const ids = this.rawData.filteredPolicyIds;
    return ids ? this.policies.filter(({ id }) => ids.includes(id)) : this.policies;
  }

  /** Inserts the policy before or after `reference`, or at the start or end of the list if there is no `reference`. */
  addPolicy(policy: Policy, reference: Policy | undefined, position: PolicyPositionEnum) {
    const isHigher = position === PolicyPositionEnum.HIGHER;
    const at = this.policies.findIndex(({ id }) => id === reference?.id);
    const insertAt = at < 0 ? (isHigher ? 0 : this.policies.length) : at + (isHigher ? 0 : 1);
    this.policies.splice(insertAt, 0, policy);
    this.policies.forEach((one, index) => (one.displayedPriority = index + 1));
  }

  copy() {
    return copyToEdit(this);
  }

  prepareData() {
    return { policies: this.policies.map(policy => policy.prepareData()) };
  }
}
