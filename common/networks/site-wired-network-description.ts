import { WiredNetworkDescription, WiredNetworkRecord } from './network-description';

interface SiteWiredNetworkRecord extends WiredNetworkRecord {
  siteId?: string;
  overlapsDomainIpSubnets?: boolean;
}

/** A wired network as domains refer to it, with the site that it belongs to. */
export class SiteWiredNetworkDescription extends WiredNetworkDescription {
  readonly siteId?: string;
  /** The subnet overlaps one of another site, so the two networks can't reach each other. */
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
