import { Injectable } from '@angular/core';
import { ApiPathEnum } from '@common/backend/http-constants';
import { StoredRecord } from '@common/backend/record-saver';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { mergePolicyChanges } from '@common/policies/merge-policy-changes';
import { ApiDomainSiteAction } from '@common/wire/sites';
import { map, Observable } from 'rxjs';

import { Domain, DomainRecord } from './domain';
import { DomainContainer } from './domain-container';

export interface DomainSiteRequest {
  domainId: string;
  siteId: string;
}

@Injectable({ providedIn: 'root' })
export class DomainDatasource extends YorbRestDatasource<DomainContainer> {
  protected readonly resourcePath = 'domains';
  protected readonly objectType = DomainContainer;
  protected override readonly toModel = (reply: DomainRecord) => new Domain(reply);
  protected override readonly nameKey = 'domainName';
  protected override apiPrefix = ApiPathEnum.API;

  /**
   * Sets whether requests use the domains of the selected customer of a managing organisation (`true`) or the user's
   * own domains (`false`).
   */
  setAsCustomerRelated(customerRelated: boolean) {
    this.customerRelated = customerRelated;
    this.apiPrefix = customerRelated ? ApiPathEnum.YORB_API : ApiPathEnum.API;
  }

  typedCreate(domain: Domain): Observable<Domain> {
    return this.create<DomainRecord>(domain, { customerId: domain.customerId }).pipe(map(this.toModel));
  }

  typedUpdate(domain: Domain) {
    return this.update<DomainRecord>(domain, { customerId: domain.customerId }).pipe(map(this.toModel));
  }

  addSite(request: DomainSiteRequest) {
    return this.executeSiteAction(request, ApiDomainSiteAction.AddSite);
  }

  removeSite(request: DomainSiteRequest) {
    return this.executeSiteAction(request, ApiDomainSiteAction.RemoveSite);
  }

  executeSiteAction({ domainId, siteId }: DomainSiteRequest, action: ApiDomainSiteAction) {
    const isDone = (domains: DomainContainer) =>
      !!domains.getEntity(domainId)?.getSiteIds().includes(siteId) === (action === ApiDomainSiteAction.AddSite);
    return this.executeAction({ id: domainId, prepareData: () => ({ siteId }) }, { action, isDone });
  }

  protected override mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown) {
    return mergePolicyChanges(
      stored && this.toRequestFormat(stored),
      before,
      withoutSecondPolicy(stored, before as DomainRecord, after as DomainRecord),
    );
  }
}

/**
 * Prevents a second policy for the same site. When the user adds a site to a domain, the request also contains a new
 * policy for the site. This function removes the new policy if the stored domain already contains the site, for example
 * after a lost response, or because another user has added the site.
 */
function withoutSecondPolicy(
  stored: DomainRecord | undefined,
  before: DomainRecord,
  after: DomainRecord,
): DomainRecord {
  const added = after.connectedSiteIds?.filter(id => !before.connectedSiteIds?.includes(id)) ?? [];
  const isConnected = added.length > 0 && added.every(id => stored?.connectedSiteIds?.includes(id));
  return isConnected ? { ...after, policies: before.policies } : after;
}
