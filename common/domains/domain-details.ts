import { DataSize } from '@common/core/data-size';
import { Duration } from '@common/core/duration';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { IpSubnet } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { NamedEntity } from '@common/core/named-entity';
import { NetmaskEnum } from '@common/core/netmask-enum';

import { Domain, DomainRecord } from './domain';
import { SiteConnectionStateEnum } from './site-connection-state-enum';

interface DomainSiteReply {
  id?: string;
  name?: string;
  /** A prefix length or a dotted netmask. */
  wanSubnetMask?: number | string;
  wanIpAddress?: string;
  publicIpAddress?: string;
  totalDataTransferredDuringLast24HoursInBytes?: number;
  filteredPolicyIds?: string[];
}

interface SiteConnectionReply {
  mainSiteId?: string;
  connectedSiteId?: string;
  state?: string;
  health?: string;
  connectionDurationInSeconds?: number;
}

export interface DomainDetailsReply extends DomainRecord {
  sitePairConnectionStatuses?: SiteConnectionReply[];
  domainSites?: DomainSiteReply[];
}

/** A site that belongs to a domain (a group of connected sites), with its WAN address. */
export class DomainSite extends NamedEntity {
  readonly wanSubnetMask?: NetmaskEnum;
  readonly wanIpAddress: IpSubnet;
  readonly publicIpAddress?: IpSubnet;
  readonly totalDataTransferredDuringLast24Hours: DataSize;
  readonly filteredPolicyIds: string[];

  constructor(reply: DomainSiteReply) {
    super(reply);
    this.wanSubnetMask =
      typeof reply.wanSubnetMask === 'number'
        ? NetmaskEnum.fromValue(reply.wanSubnetMask)
        : NetmaskEnum.fromId(reply.wanSubnetMask);
    this.wanIpAddress = new IpSubnet(reply.wanIpAddress, this.wanSubnetMask);
    this.publicIpAddress = reply.publicIpAddress ? new IpSubnet(reply.publicIpAddress) : undefined;
    this.totalDataTransferredDuringLast24Hours = new DataSize(reply.totalDataTransferredDuringLast24HoursInBytes ?? 0);
    this.filteredPolicyIds = reply.filteredPolicyIds ?? [];
  }
}

/** The connection between a site and the main site of its domain. */
export class SiteConnection {
  readonly id: string;
  readonly mainSiteId: string;
  readonly connectedSiteId: string;
  readonly state: SiteConnectionStateEnum;
  readonly health: HealthSeverityEnum;
  /** How long the connection has been in its current state. */
  readonly connectionDuration?: Duration;

  constructor(reply: SiteConnectionReply) {
    this.id = this.connectedSiteId = reply.connectedSiteId ?? '';
    this.mainSiteId = reply.mainSiteId ?? '';
    this.state = SiteConnectionStateEnum.fromApiId(reply.state);
    this.health = HealthSeverityEnum.fromApiId(reply.health);
    this.connectionDuration = reply.connectionDurationInSeconds
      ? new Duration(reply.connectionDurationInSeconds)
      : undefined;
  }
}

/** A site that is connected to the main site of the domain, and the state of the connection. */
export interface ConnectedSite {
  readonly id: string;
  readonly site: DomainSite;
  readonly connection: SiteConnection;
}

/** A domain with the state of its connections. */
export class DomainDetails extends Domain {
  readonly siteConnections: SiteConnection[];
  readonly domainSites: DomainSite[];

  constructor(reply: DomainDetailsReply = {}) {
    super(reply);
    this.siteConnections = readEach(reply.sitePairConnectionStatuses, connection => new SiteConnection(connection));
    this.domainSites = readEach(reply.domainSites, site => new DomainSite(site));
  }

  getMainSite() {
    return this.domainSites.find(({ id }) => id === this.mainSiteId);
  }

  /** Returns the connected sites in the order of `connectedSiteIds`. Leaves out sites with incomplete data. */
  getConnectedSites(): ConnectedSite[] {
    return (this.connectedSiteIds ?? []).flatMap(id => {
      const site = this.domainSites.find(one => one.id === id);
      const connection = this.siteConnections.find(({ connectedSiteId }) => connectedSiteId === id);
      return site && connection ? [{ id, site, connection }] : [];
    });
  }
}
