import type { PoliciesContext } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';

import { AccessControlPolicy } from './access-control-policy';
import { PoliciesCommonData, PoliciesCommonReply } from './policies-common-data';
import { Policy } from './policy';
import { PolicyPositionEnum } from './policy-position-enum';
import type { PolicyReply } from './policy-reply';

export interface PoliciesReply extends PoliciesCommonReply {
  policies?: PolicyReply[];
  isApiVersionIncompatible?: boolean;
  /** Those that a filter lets through, where there is one. */
  filteredPolicyIds?: string[];
}

const OF_NO_DOMAIN: PoliciesContext = { contextType: 'site', sitesDomainName: '' };

/** The policies of a site or a domain. They are sent together, and what stands higher counts first. */
export class PolicyContainer {
  readonly isApiVersionIncompatible: boolean;
  readonly policiesCommon: PoliciesCommonData;
  policies: Policy[];
  /** They aren't shown, but count on the site, so they are sent back in their places. */
  private readonly unreadable: PolicyReply[] = [];

  constructor(
    readonly rawData: PoliciesReply = {},
    readonly context = OF_NO_DOMAIN,
  ) {
    this.isApiVersionIncompatible = !!rawData.isApiVersionIncompatible;
    this.policiesCommon = new PoliciesCommonData(rawData);
    this.policies = (rawData.policies ?? []).flatMap(policy => this.readPolicy(policy));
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

  /** Without one that it is placed by, the new policy goes to the end of the list in that direction. */
  addPolicy(policy: Policy, reference: Policy | undefined, position: PolicyPositionEnum) {
    const isHigher = position === PolicyPositionEnum.HIGHER;
    const at = this.policies.findIndex(({ id }) => id === reference?.id);
    const place = at < 0 ? (isHigher ? 0 : this.policies.length) : at + (isHigher ? 0 : 1);
    this.policies.splice(place, 0, policy);
    this.policies.forEach((one, index) => (one.displayedPriority = index + 1));
  }

  /** One to edit, as it was read. */
  copy() {
    return new PolicyContainer(this.rawData, this.context);
  }

  prepareData() {
    const unreadable = this.unreadable.map(policy => ({ policy, place: this.findPlace(policy) }));
    const getUnreadable = (place: number) => unreadable.filter(one => one.place === place).map(({ policy }) => policy);
    return {
      policies: [...this.policies.flatMap((policy, place) => [...getUnreadable(place), policy.prepareData()]), ...getUnreadable(this.policies.length)],
    };
  }

  /** Where an unreadable policy changes its order with the fewest others, however these have been moved. */
  private findPlace(unreadable: PolicyReply) {
    const readOrder = this.rawData.policies ?? [];
    const higher = new Set(readOrder.slice(0, readOrder.indexOf(unreadable)).map(policy => policy?.id));
    const others = new Set(readOrder.map(policy => policy?.id));
    const countMoved = (place: number) => this.policies.filter(({ id }, at) => others.has(id) && higher.has(id) !== at < place).length;
    return [...this.policies, undefined].reduce((best, _, place) => (countMoved(place) < countMoved(best) ? place : best), 0);
  }

  private readPolicy(policy: PolicyReply) {
    try {
      return this.context.contextType === 'sitesDomain' ? new AccessControlPolicy(policy, this.policiesCommon) : new Policy(policy, this.policiesCommon);
    } catch (error) {
      this.unreadable.push(policy);
      new Logger().debug(`PoliciesContainer - policy ${policy?.id} exception: ${describeError(error)}`);
      return [];
    }
  }
}
