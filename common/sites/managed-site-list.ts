import { replyOf } from '@common/backend/replies';
import { readEach } from '@common/core/lists';

import { Site, SiteRecord } from './site';

/** The sites of a customer of the managing organisation. */
export class ManagedSiteList extends replyOf('managedSites', (body?: { elements?: SiteRecord[] }) =>
  readEach(body?.elements, record => new Site(record)),
) {
  getManagedSite(id: string) {
    return this.managedSites.find(site => site.id === id);
  }

  getManagedSites() {
    return this.managedSites;
  }
}
