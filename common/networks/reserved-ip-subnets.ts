import { IpSubnet, IpSubnetBody } from '@common/core/ip-subnet';

export enum ReservedIpSubnetKindEnum {
  MANAGEMENT = 'management',
  WAN = 'wan',
  DEFAULT_LOCAL_DHCP = 'defaultLocalDhcp',
  CONFIGURED_LOCAL_DHCP = 'configuredLocalDhcp',
  SITES_DOMAIN = 'sitesDomain',
}

interface ReservedIpSubnetReply {
  siteId?: string;
  siteName?: string;
  networkId?: string;
  networkName?: string;
  ipSubnet?: IpSubnetBody;
}

export interface ReservedIpSubnetsReply {
  managementIpSubnets?: IpSubnetBody[];
  wanIpSubnets?: IpSubnetBody[];
  defaultLocalDhcpSubnets?: IpSubnetBody[];
  configuredLocalDhcpSubnets?: IpSubnetBody[];
  domainIpSubnets?: IpSubnetBody[];
  domainIpSubnetSources?: ReservedIpSubnetReply[];
}

/** The subnet of a network on one of the sites of a domain. */
export class ReservedIpSubnet {
  readonly siteId: string;
  readonly siteName: string;
  readonly networkId: string;
  readonly networkName: string;
  readonly ipSubnet: IpSubnet;

  constructor(reply: ReservedIpSubnetReply) {
    this.siteId = reply.siteId ?? '';
    this.siteName = reply.siteName ?? '';
    this.networkId = reply.networkId ?? '';
    this.networkName = reply.networkName ?? '';
    this.ipSubnet = IpSubnet.fromIpSubnet(reply.ipSubnet);
  }
}

/** The subnets that a site uses already, or keeps for itself. */
export class ReservedIpSubnets {
  private readonly reservedIpSubnetsByType: Readonly<Record<ReservedIpSubnetKindEnum, readonly IpSubnet[]>>;
  private readonly domainIpSubnetSources: readonly ReservedIpSubnet[];
  private subnetToIgnore?: IpSubnet;

  constructor(reply: ReservedIpSubnetsReply | ReservedIpSubnets = {}) {
    if (reply instanceof ReservedIpSubnets) {
      this.reservedIpSubnetsByType = reply.reservedIpSubnetsByType;
      this.domainIpSubnetSources = reply.domainIpSubnetSources;
      return;
    }
    this.reservedIpSubnetsByType = {
      [ReservedIpSubnetKindEnum.MANAGEMENT]: validSubnets(reply.managementIpSubnets),
      [ReservedIpSubnetKindEnum.WAN]: validSubnets(reply.wanIpSubnets),
      [ReservedIpSubnetKindEnum.DEFAULT_LOCAL_DHCP]: validSubnets(reply.defaultLocalDhcpSubnets),
      [ReservedIpSubnetKindEnum.CONFIGURED_LOCAL_DHCP]: validSubnets(reply.configuredLocalDhcpSubnets),
      [ReservedIpSubnetKindEnum.SITES_DOMAIN]: validSubnets(reply.domainIpSubnets),
    };
    this.domainIpSubnetSources = (reply.domainIpSubnetSources ?? []).map(source => new ReservedIpSubnet(source));
  }

  /** A copy in which the subnet of the network under edit doesn't count. */
  copySelf(subnetToIgnore?: IpSubnet) {
    const copy = new ReservedIpSubnets(this);
    copy.ignore(subnetToIgnore);
    return copy;
  }

  ignore(subnet?: IpSubnet) {
    this.subnetToIgnore = subnet?.clone();
  }

  getIpSubnetsForType(kind: ReservedIpSubnetKindEnum) {
    return this.reservedIpSubnetsByType[kind];
  }

  isKnownManagementIpAddress(address: IpSubnet) {
    return this.getIpSubnetsForType(ReservedIpSubnetKindEnum.MANAGEMENT).some(reserved => reserved.equals(address));
  }

  isOverlapOnIpSubnets(subnet: IpSubnet, reserved: readonly IpSubnet[]) {
    return reserved.some(one => one.overlap(subnet) && !(this.subnetToIgnore && one.isSameNetwork(this.subnetToIgnore)));
  }

  isOverlapOnIpSubnetsType(kind: ReservedIpSubnetKindEnum, subnet: IpSubnet) {
    return this.isOverlapOnIpSubnets(subnet, this.getIpSubnetsForType(kind));
  }

  isOverlapManagementIpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetKindEnum.MANAGEMENT, subnet);
  }

  isOverlapWanIpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetKindEnum.WAN, subnet);
  }

  isOverlapDefaultLocalDhcpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetKindEnum.DEFAULT_LOCAL_DHCP, subnet);
  }

  isOverlapConfiguredLocalDhcpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetKindEnum.CONFIGURED_LOCAL_DHCP, subnet);
  }

  isOverlapSitesDomainDhcpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetKindEnum.SITES_DOMAIN, subnet);
  }

  isOverlap(subnet: IpSubnet) {
    return Object.values(ReservedIpSubnetKindEnum).some(kind => this.isOverlapOnIpSubnetsType(kind, subnet));
  }

  /** Whether the subnet connects this site with the others of its domain. */
  isDomainOverlap(siteId: string, subnet: IpSubnet) {
    return this.domainIpSubnetSources.some(source => source.siteId === siteId && source.ipSubnet.isSameNetwork(subnet));
  }
}

function validSubnets(bodies: IpSubnetBody[] = []) {
  return bodies.map(body => IpSubnet.fromIpSubnet(body)).filter(subnet => subnet.isValid());
}
