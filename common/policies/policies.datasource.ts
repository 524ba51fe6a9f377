import { inject, Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import type { UpdateOptions } from '@common/backend/rest.datasource';
import { DomainScopedDatasource } from '@common/backend/scoped.datasource';
import { PoliciesContext, SelectedSiteService } from '@common/backend/selected-entities';
import { map } from 'rxjs';

import { mergePolicyChanges } from './merge-policy-changes';
import { PolicyActionEnum } from './policy-action-enum';
import { PoliciesReply, PolicyContainer } from './policy-container';
import type { PolicyReply } from './policy-reply';

/**
 * The policies of the selected site. The screen of a domain provides its own instance, which reads the policies of the
 * domain.
 */
@Injectable()
export class PoliciesDatasource extends DomainScopedDatasource<PolicyContainer> {
  protected readonly resourcePath = 'policies';
  protected readonly objectType = PolicyContainer;
  private readonly siteService = inject(SelectedSiteService);

  /**
   * Returns whether the policies belong to a domain or to a site. The selection isn't enough to decide this, because a
   * domain can remain selected while the user opens one of its sites.
   */
  getContext(): PoliciesContext | undefined {
    return (this.isDomainRelated() ? this.selectedDomainService : this.siteService).getPoliciesContext();
  }

  /** Saves the complete list. */
  typedUpdate(policies: PolicyContainer, options?: UpdateOptions) {
    return this.update(policies, options).pipe(map(reply => this.newResponseType(reply)));
  }

  protected override mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown) {
    return mergePolicyChanges(stored && this.toRequestFormat(stored), before, after);
  }

  protected override toRequestFormat(stored: StoredRecord) {
    const { policies } = stored as PoliciesReply;
    return policies && !this.isDomainRelated() ? { ...stored, policies: policies.map(omitDerivedType) } : stored;
  }

  protected override newResponseType(body: unknown) {
    return new PolicyContainer((body as PoliciesReply | null) ?? undefined, this.getContext());
  }
}

/**
 * Omits the policy type if the service derives it from the rule. Policies of older versions and policies with an
 * unknown action need their type.
 */
function omitDerivedType(policy: PolicyReply): PolicyReply {
  const isDerived = !!policy.sourceRuleType && !!PolicyActionEnum.fromApiId(policy.action).getConfigKind();
  return isDerived ? { ...policy, policyType: undefined } : policy;
}
