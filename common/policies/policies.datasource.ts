import { inject, Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import type { UpdateOptions } from '@common/backend/rest.datasource';
import { DomainScopedDatasource } from '@common/backend/scoped.datasource';
import { PoliciesContext, SelectedSiteService } from '@common/backend/selected-entities';
import { map } from 'rxjs';

import { mergePolicyChanges } from './merge-policy-changes';
import { PoliciesReply, PolicyContainer } from './policy-container';

/**
 * The policies of the selected site. The screen of a domain provides its own instance, which reads the policies of the
 * domain.
 */
@Injectable()
export class PoliciesDatasource extends DomainScopedDatasource<PolicyContainer> {
  protected readonly resourcePath = 'policies';
  protected readonly objectType = PolicyContainer;
  protected override readonly toModel = (reply: PoliciesReply) => this.newResponseType(reply);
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
    return this.update<PoliciesReply>(policies, options).pipe(map(this.toModel));
  }

  protected override mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown) {
    return mergePolicyChanges(stored && this.toRequestFormat(stored), before, after);
  }

  protected override newResponseType(body: unknown) {
    return new PolicyContainer((body as PoliciesReply | null) ?? undefined, this.getContext());
  }
}
