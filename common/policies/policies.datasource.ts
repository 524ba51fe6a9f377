import { inject, Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import type { UpdateOptions } from '@common/backend/rest.datasource';
import { DomainScopedDatasource } from '@common/backend/scoped.datasource';
import { PoliciesContext, SelectedSiteService } from '@common/backend/selected-entities';
import { map } from 'rxjs';

import { layOnWithPolicies } from './lay-on-with-policies';
import { PolicyActionEnum } from './policy-action-enum';
import { PoliciesReply, PolicyContainer } from './policy-container';
import type { PolicyReply } from './policy-reply';

/** The policies of the site; the screen of a domain makes one of its own and has it read the domain's. */
@Injectable()
export class PoliciesDatasource extends DomainScopedDatasource<PolicyContainer> {
  protected readonly resourcePath = 'policies';
  protected readonly objectType = PolicyContainer;
  private readonly siteService = inject(SelectedSiteService);

  /** Asks for what it reads itself: a domain can stay selected while one of its sites is open. */
  getContext(): PoliciesContext | undefined {
    return (this.isDomainRelated() ? this.selectedDomainService : this.siteService).getPoliciesContext();
  }

  /** Writes the whole list. */
  typedUpdate(policies: PolicyContainer, options?: UpdateOptions) {
    return this.update(policies, options).pipe(map(reply => this.newResponseType(reply)));
  }

  protected override layOn(stored: StoredRecord | undefined, before: unknown, after: unknown) {
    return layOnWithPolicies(stored && this.toSentForm(stored), before, after);
  }

  protected override toSentForm(stored: StoredRecord) {
    const { policies } = stored as PoliciesReply;
    return policies && !this.isDomainRelated() ? { ...stored, policies: policies.map(withoutToldType) } : stored;
  }

  protected override newResponseType(body: unknown) {
    return new PolicyContainer((body as PoliciesReply | null) ?? undefined, this.getContext());
  }
}

/** The service tells the type of a site's policy by its rule, where the rule is one of today's. */
function withoutToldType(policy: PolicyReply): PolicyReply {
  const isTold = !!policy.sourceRuleType && !!PolicyActionEnum.fromApiId(policy.action).getConfigKind();
  return isTold ? { ...policy, policyType: undefined } : policy;
}
