import { DnsConfig, DnsConfigBody } from '@common/networks/dns-config';

/** The DNS settings of a WAN or device that gets its IP address by DHCP. */
export class DhcpDnsConfig {
  readonly dnsConfig: DnsConfig;

  constructor(body?: DnsConfigBody) {
    this.dnsConfig = new DnsConfig(body);
  }

  prepareData() {
    return this.dnsConfig.prepareData();
  }
}
