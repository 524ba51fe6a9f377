import { WiredNetworkDescription, WiredNetworkRecord } from './network-description';

interface SiteWiredNetworkRecord extends WiredNetworkRecord {
  siteId?: string;
  overlapsDomainIpSubnets?: boolean;
}

/** A wired network of one of the sites of a domain. */
export class SiteWiredNetworkDescription extends WiredNetworkDescription {
  readonly siteId?: string;
  /** Its subnet overlaps one of another site, so the two can't reach each other. */
  readonly overlapsDomainIpSubnets?: boolean;

  constructor(record: SiteWiredNetworkRecord = {}) {
    super(record);
    this.siteId = record.siteId;
    this.overlapsDomainIpSubnets = record.overlapsDomainIpSubnets;
  }

  override prepareData() {
    return { ...super.prepareData(), siteId: this.siteId, overlapsDomainIpSubnets: this.overlapsDomainIpSubnets };
  }
}
