import { WiredNetworkDescription, WiredNetworkRecord } from './network-description';

interface SiteWiredNetworkRecord extends WiredNetworkRecord {
  siteId?: string;
  overlapsDomainIpSubnets?: boolean;
}

/** The same where a domain refers to it: with the site that it belongs to. */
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
