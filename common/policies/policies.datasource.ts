import { inject, Injectable } from '@angular/core';
import { layOn } from '@common/backend/lay-on';
import { StoredRecord } from '@common/backend/record-saver';
import { DomainScopedDatasource } from '@common/backend/scoped.datasource';
import { PoliciesContext, SelectedSiteService } from '@common/backend/selected-entities';
import { map } from 'rxjs';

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
  typedUpdate(policies: PolicyContainer) {
    return this.update(policies).pipe(map(reply => this.setDataType(reply)));
  }

  /** Of a policy its rule means something only as a whole: it is sent as this person has it, or exactly as it is stored. */
  protected override layOn(stored: StoredRecord | undefined, before: unknown, after: unknown) {
    const { policies } = layOn(withRules(stored), withRules(before), withRules(after), [['rule']]) as { policies: StoredRecord[] };
    return { policies: policies.map(({ rule, ...policy }) => ({ ...policy, ...(rule as object) })) };
  }

  protected override newResponseType(body: unknown) {
    return new PolicyContainer((body as PoliciesReply | null) ?? undefined, this.getContext());
  }
}

function withRules(body: unknown) {
  const { policies } = (body ?? {}) as PoliciesReply;
  return body && { policies: policies?.map(separateRule) };
}

function separateRule({ id, name, isEnabled, scheduleId, policyType, displayedPriority: _, status: __, ...rule }: PolicyReply) {
  // older software tells by the type what the rule is about
  return { id, name, isEnabled, scheduleId, policyType, rule: rule.sourceRuleType ? rule : { ...rule, policyType } };
}
