import { IpSubnet, IpSubnetBody } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { ifPresent } from '@common/core/records';

import { DnsSettings, DnsSettingsReply } from './dns-settings';
import { IpReservation, IpReservationReply } from './ip-reservation';
import { SubnetConfig } from './subnet-config';

export interface NetworkIpSettingsReply extends IpSubnetBody {
  dns?: DnsSettingsReply | null;
  domainName?: string | null;
  ipReservations?: IpReservationReply[];
}

/** The DHCP scope of a network: its subnet, reservations, DNS servers and domain name. */
export class NetworkIpSettings {
  readonly ipSubnet: SubnetConfig;
  ipReservations: IpReservation[];
  readonly dns?: DnsSettings;
  domainNameSuffix: string;

  constructor(reply?: NetworkIpSettingsReply | null) {
    this.ipSubnet = new SubnetConfig(reply);
    this.ipReservations = readEach(reply?.ipReservations, reservation => new IpReservation(reservation));
    this.dns = ifPresent(reply?.dns, dns => new DnsSettings(dns));
    this.domainNameSuffix = reply?.domainName ?? '';
  }

  static fromValues(
    address?: IpSubnet,
    netmask?: NetmaskEnum,
    ipReservations?: IpReservation[],
    dns?: DnsSettings,
    domainNameSuffix?: string,
  ) {
    return this.fromIpSubnet(
      SubnetConfig.ipSubnet(address?.getIpAddress(), netmask),
      ipReservations,
      dns,
      domainNameSuffix,
    );
  }

  static fromIpSubnet(
    ipSubnet: SubnetConfig,
    ipReservations: IpReservation[] = [],
    dns?: DnsSettings,
    domainNameSuffix = '',
  ): NetworkIpSettings {
    return Object.assign(new NetworkIpSettings(), { ipSubnet, ipReservations, dns, domainNameSuffix });
  }

  get network() {
    return this.ipSubnet.network;
  }

  get netmask() {
    return this.ipSubnet.netmask;
  }

  isIpAddressInSubnet(address: IpSubnet) {
    return this.ipSubnet.isIpAddressInSubnet(address);
  }

  clone() {
    const reservations = this.ipReservations.map(reservation => reservation.clone());
    return NetworkIpSettings.fromIpSubnet(
      this.ipSubnet.clone(),
      reservations,
      this.dns?.clone(),
      this.domainNameSuffix,
    );
  }

  /**
   * Omits reservations outside the subnet. Without a subnet, omits `network`, `netmask` and `ipReservations`, so that
   * the save keeps their stored values.
   */
  prepareData() {
    const { network, netmask } = this.ipSubnet.prepareData();
    const reservations = this.ipReservations.filter(
      ({ ipAddress }) => ipAddress && this.isIpAddressInSubnet(ipAddress),
    );
    return {
      dns: this.dns?.prepareData(),
      domainName: this.domainNameSuffix || null,
      network,
      netmask,
      ipReservations: network ? reservations.map(reservation => reservation.prepareData()) : undefined,
    };
  }
}
