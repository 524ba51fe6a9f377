import { readEach } from '@common/core/lists';

import { Domain, DomainRecord } from './domain';

interface DomainMetaDataReply {
  maxNumberOfSitesInADomain?: number;
  maxLengthOfDomainNames?: number;
}

/** Limits for the domains that the user creates. */
export class DomainMetaData {
  /** The maximum number of sites in a domain, including the main site. */
  readonly maxNumberOfSites: number;
  /** The maximum length of a domain's name, in bytes. */
  readonly maxLengthOfDomainName: number;

  constructor(reply?: DomainMetaDataReply) {
    this.maxNumberOfSites = reply?.maxNumberOfSitesInADomain ?? 5;
    this.maxLengthOfDomainName = reply?.maxLengthOfDomainNames ?? 32;
  }
}

/** The user's domains. */
export class DomainContainer {
  /** How many domains the user can own. */
  readonly maxElements: number;
  readonly domainMetaData: DomainMetaData;
  readonly domains: Domain[];

  constructor(body?: { maxElements?: number; metaData?: DomainMetaDataReply; elements?: DomainRecord[] }) {
    this.maxElements = body?.maxElements ?? 1;
    this.domainMetaData = new DomainMetaData(body?.metaData);
    this.domains = readEach(body?.elements, record => new Domain(record)).sort(Domain.compareByName);
  }

  get hasDomains() {
    return this.domains.length > 0;
  }

  get canAddNewEntities() {
    return this.domains.length < this.maxElements;
  }

  get maxNumberOfConnectedSites() {
    return this.domainMetaData.maxNumberOfSites - 1;
  }

  getEntity(id: string) {
    return this.domains.find(domain => domain.id === id);
  }

  getSortedEntities() {
    return this.domains;
  }

  canDomainAddSiteConnections(id: string) {
    const domain = this.getEntity(id);
    return !!domain && (domain.connectedSiteIds?.length ?? 0) < this.maxNumberOfConnectedSites;
  }

  /** Returns a new domain with its initial values. */
  getDefaultDomain() {
    return new Domain({ connectedSiteIds: [], policies: [] });
  }
}
