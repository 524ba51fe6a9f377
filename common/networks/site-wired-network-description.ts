import { WiredNetworkDescription, WiredNetworkRecord } from './network-description';

interface SiteWiredNetworkRecord extends WiredNetworkRecord {
  siteId?: string;
  overlapsDomainIpSubnets?: boolean;
}

/** The name, type and VLAN of a wired network, and its site. Used in the data of domains. */
export class SiteWiredNetworkDescription extends WiredNetworkDescription {
  readonly siteId?: string;
  /**
   * Whether the subnet overlaps the subnet of a network on another site. If so, the two networks can't reach each
   * other.
   */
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
