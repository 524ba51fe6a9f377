import { DnsConfig, DnsConfigBody } from '@common/networks/dns-config';

const DEFAULT_MTU = 1492;

export interface PppoeConfigBody extends DnsConfigBody {
  pppoeUsername?: string;
  pppoePassword?: string;
  pppoeServiceName?: string;
  pppoeMtu?: number;
}

export class PppoeConfig {
  pppoeUsername: string;
  pppoePassword: string;
  pppoeServiceName: string;
  pppoeMtu: number;
  readonly dnsConfig: DnsConfig;

  /**
   * Whether the service has stored a password that its responses don't contain. The password stays valid until the user
   * enters a new one.
   */
  readonly isPasswordHidden: boolean;

  constructor(body: PppoeConfigBody = {}) {
    this.isPasswordHidden = !!body.pppoeUsername && (body.pppoePassword ?? undefined) === undefined;
    this.pppoeUsername = body.pppoeUsername ?? '';
    this.pppoePassword = body.pppoePassword ?? '';
    this.pppoeServiceName = body.pppoeServiceName ?? '';
    this.pppoeMtu = body.pppoeMtu ?? DEFAULT_MTU;
    this.dnsConfig = new DnsConfig(body);
  }

  prepareData(): PppoeConfigBody {
    const { pppoeUsername, pppoePassword, pppoeServiceName, pppoeMtu } = this;
    const password = pppoePassword || !this.isPasswordHidden ? { pppoePassword } : {};
    return { ...this.dnsConfig.prepareData(), pppoeUsername, ...password, pppoeServiceName, pppoeMtu };
  }
}
