import { compareNullsLast, naturalCompare, numericCompare } from '@common/core/comparators';
import { readEach } from '@common/core/lists';

import { Site, SiteRecord } from './site';

type SiteListBody = SiteRecord & { elements?: SiteRecord[] };

/** The sites of the signed-in user. */
export class SiteList {
  /** The keys under which the number of sites is cached. */
  static readonly NUMBER_OF_SITES = 'number_of_sites';
  static readonly NUMBER_OF_SITES_AS_ADMIN = 'number_of_sites_as_admin';

  private readonly sites: Site[];

  /** Reads a response, which contains a list of sites or a single site. */
  constructor(body?: SiteListBody) {
    this.sites = readEach(body?.elements ?? (body?.id ? [body] : []), record => new Site(record));
  }

  static of(sites: Site[]) {
    const list = new SiteList();
    list.sites.push(...sites);
    return list;
  }

  /** Compares two health scores, the lowest first. Sites without a score come last. */
  static compareHealthScore(this: void, a?: number, b?: number) {
    return compareNullsLast(a, b, numericCompare);
  }

  static compareSiteBySeverity(this: void, a: Site, b: Site) {
    return (
      SiteList.compareHealthScore(a.healthScore.scorePct, b.healthScore.scorePct) ||
      a.getName().localeCompare(b.getName())
    );
  }

  getSortedSiteList() {
    return this.sites.sort(SiteList.compareSiteBySeverity);
  }

  getFirstSite(): Site | undefined {
    return this.sites[0];
  }

  getFirstSiteAsAdmin() {
    return this.sites.find(site => site.isUserAdministratorOnSite());
  }

  getEntity(id: string) {
    return this.sites.find(site => site.id === id);
  }

  getSiteName(id: string) {
    return this.getEntity(id)?.getName() ?? '';
  }

  getSites(ids: string[]) {
    return ids.map(id => this.getEntity(id)).filter(site => !!site);
  }

  getSiteNames(ids: string[]) {
    return this.getSites(ids)
      .map(site => site.getName())
      .sort(naturalCompare)
      .join(', ');
  }

  getNbOfSites() {
    return this.sites.length;
  }

  getNbOfSitesAsAdmin() {
    return this.sites.filter(site => site.isUserAdministratorOnSite()).length;
  }

  hasAnyDomain() {
    return this.sites.some(({ domainId }) => domainId);
  }

  getSitesAvailableForDomain(exceptId?: string) {
    return this.sites.filter(site => site.isAvailableForDomain && site.id !== exceptId);
  }

  hasSitesAvailableForDomains() {
    return this.getSitesAvailableForDomain().length > 0;
  }

  hasMinimumSitesAvailableToCreateDomain() {
    return this.getSitesAvailableForDomain().length > 1;
  }
}
