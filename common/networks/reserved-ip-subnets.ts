import { IpSubnet, IpSubnetBody } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { readName } from '@common/core/texts';

import { NetworkIpSettings } from './network-ip-settings';
import { SubnetConfig } from './subnet-config';

export enum ReservedIpSubnetTypeEnum {
  MANAGEMENT = 'management',
  WAN = 'wan',
  DEFAULT_LOCAL_DHCP = 'defaultLocalDhcp',
  CONFIGURED_LOCAL_DHCP = 'configuredLocalDhcp',
  SITES_DOMAIN = 'sitesDomain',
}

/**
 * The lists that never contain the subnet of the network that is being edited. A DHCP scope is compared with the
 * management subnets only on sites without a gateway, where the management network has no DHCP scope to edit.
 */
const LISTS_WITHOUT_EDITED_NETWORK = [ReservedIpSubnetTypeEnum.MANAGEMENT, ReservedIpSubnetTypeEnum.WAN];

interface DomainIpSubnetSourceReply {
  siteId?: string;
  siteName?: string;
  networkId?: string;
  networkName?: string;
  ipSubnet?: IpSubnetBody | null;
}

export interface ReservedIpSubnetsReply {
  managementIpSubnets?: IpSubnetBody[] | null;
  wanIpSubnets?: IpSubnetBody[] | null;
  defaultLocalDhcpSubnets?: IpSubnetBody[] | null;
  configuredLocalDhcpSubnets?: IpSubnetBody[] | null;
  domainIpSubnets?: IpSubnetBody[] | null;
  domainIpSubnetSources?: DomainIpSubnetSourceReply[];
}

/** The subnet of a network on one of the sites of a domain. */
export class DomainIpSubnetSource {
  readonly siteId: string;
  readonly siteName: string;
  readonly networkId: string;
  readonly networkName: string;
  readonly ipSubnet: IpSubnet;

  constructor(reply: DomainIpSubnetSourceReply) {
    this.siteId = reply.siteId ?? '';
    this.siteName = readName(reply.siteName) ?? '';
    this.networkId = reply.networkId ?? '';
    this.networkName = readName(reply.networkName) ?? '';
    this.ipSubnet = IpSubnet.fromIpSubnet(reply.ipSubnet);
  }
}

/** The subnets that are already used on a site, or reserved. */
export class ReservedIpSubnets {
  private readonly reservedIpSubnetsByType: Readonly<Record<ReservedIpSubnetTypeEnum, readonly IpSubnet[]>>;
  private readonly domainIpSubnetSources: readonly DomainIpSubnetSource[];
  private subnetToIgnore?: IpSubnet;

  constructor(reply: ReservedIpSubnetsReply | ReservedIpSubnets = {}) {
    if (reply instanceof ReservedIpSubnets) {
      this.reservedIpSubnetsByType = reply.reservedIpSubnetsByType;
      this.domainIpSubnetSources = reply.domainIpSubnetSources;
      return;
    }
    this.reservedIpSubnetsByType = {
      [ReservedIpSubnetTypeEnum.MANAGEMENT]: validSubnets(reply.managementIpSubnets),
      [ReservedIpSubnetTypeEnum.WAN]: validSubnets(reply.wanIpSubnets),
      [ReservedIpSubnetTypeEnum.DEFAULT_LOCAL_DHCP]: validSubnets(reply.defaultLocalDhcpSubnets),
      [ReservedIpSubnetTypeEnum.CONFIGURED_LOCAL_DHCP]: validSubnets(reply.configuredLocalDhcpSubnets),
      [ReservedIpSubnetTypeEnum.SITES_DOMAIN]: validSubnets(reply.domainIpSubnets),
    };
    this.domainIpSubnetSources = readEach(reply.domainIpSubnetSources, source => new DomainIpSubnetSource(source));
  }

  /** Returns a copy that ignores the stored subnet of the network that is being edited. */
  copySelf(subnetToIgnore?: IpSubnet) {
    const copy = new ReservedIpSubnets(this);
    copy.ignore(subnetToIgnore);
    return copy;
  }

  ignore(subnet?: IpSubnet) {
    this.subnetToIgnore = subnet?.clone();
  }

  getIpSubnetsForType(kind: ReservedIpSubnetTypeEnum) {
    return this.reservedIpSubnetsByType[kind];
  }

  isKnownManagementIpAddress(address: IpSubnet) {
    return this.getIpSubnetsForType(ReservedIpSubnetTypeEnum.MANAGEMENT).some(reserved => reserved.equals(address));
  }

  /** Ignores only one entry with the subnet of the edited network: a second one belongs to another network. */
  isOverlapOnIpSubnetsType(kind: ReservedIpSubnetTypeEnum, subnet: IpSubnet) {
    const reserved = this.getIpSubnetsForType(kind);
    const ownIndex = LISTS_WITHOUT_EDITED_NETWORK.includes(kind)
      ? -1
      : reserved.findIndex(one => this.subnetToIgnore?.isSameNetwork(one));
    return reserved.some((one, index) => index !== ownIndex && one.overlap(subnet));
  }

  isOverlapManagementIpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetTypeEnum.MANAGEMENT, subnet);
  }

  isOverlapWanIpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetTypeEnum.WAN, subnet);
  }

  isOverlapDefaultLocalDhcpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetTypeEnum.DEFAULT_LOCAL_DHCP, subnet);
  }

  isOverlapConfiguredLocalDhcpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetTypeEnum.CONFIGURED_LOCAL_DHCP, subnet);
  }

  isOverlapSitesDomainDhcpSubnets(subnet: IpSubnet) {
    return this.isOverlapOnIpSubnetsType(ReservedIpSubnetTypeEnum.SITES_DOMAIN, subnet);
  }

  isOverlap(subnet: IpSubnet) {
    return Object.values(ReservedIpSubnetTypeEnum).some(kind => this.isOverlapOnIpSubnetsType(kind, subnet));
  }

  /** Whether the site uses this subnet to communicate with the other sites of its domain. */
  isDomainOverlap(siteId: string, subnet: IpSubnet) {
    return this.domainIpSubnetSources.some(source => source.siteId === siteId && source.ipSubnet.isSameNetwork(subnet));
  }

  /** Proposes a free DHCP scope for a wireless network. If none is free, returns the last candidate. */
  generateAvailableDhcpScope() {
    const candidates = [
      // the addresses from 172.32 are public
      ...range(16, 31).map(number => scopeOf(`172.${number}.0.0`)),
      ...range(1, 254).map(number => scopeOf(`10.${number}.0.0`)),
    ];
    return candidates.find(scope => !this.isOverlap(scope.network)) ?? candidates[candidates.length - 1];
  }

  /**
   * Proposes a free DHCP scope for a wired network, from 172.30.1.0 to 172.30.254.0. If all of these are in use,
   * proposes a scope from the range for wireless networks.
   */
  generateAvailableWiredDhcpScope() {
    const candidates = range(1, 254).map(number => scopeOf(`172.30.${number}.0`));
    return candidates.find(scope => !this.isOverlap(scope.network)) ?? this.generateAvailableDhcpScope();
  }
}

function validSubnets(bodies?: IpSubnetBody[] | null) {
  return (bodies ?? []).map(body => IpSubnet.fromIpSubnet(body)).filter(subnet => subnet.isValid());
}

function range(first: number, last: number) {
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}

function scopeOf(address: string) {
  return NetworkIpSettings.fromIpSubnet(SubnetConfig.ipSubnet(address, NetmaskEnum.LENGTH_24));
}
