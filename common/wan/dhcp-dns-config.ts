import { DnsConfig, DnsConfigBody } from '@common/networks/dns-config';

/** What is to set where the address comes by DHCP. */
export class DhcpDnsConfig {
  readonly dnsConfig: DnsConfig;

  constructor(body?: DnsConfigBody) {
    this.dnsConfig = new DnsConfig(body);
  }

  prepareData() {
    return this.dnsConfig.prepareData();
  }
}
