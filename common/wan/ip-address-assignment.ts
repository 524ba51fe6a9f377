import { DnsConfigBody } from '@common/networks/dns-config';

import { DhcpDnsConfig } from './dhcp-dns-config';
import { IpAssignmentSchemeEnum } from './ip-assignment-scheme-enum';
import { PppoeConfig, PppoeConfigBody } from './pppoe-config';
import { StaticIpConfig, StaticIpConfigBody } from './static-ip-config';

export interface IpAddressAssignmentBody {
  ipAssignmentScheme?: string;
  dhcpConfig?: DnsConfigBody | null;
  staticIpConfig?: StaticIpConfigBody | null;
  pppoeConfig?: PppoeConfigBody | null;
}

interface IpAddressAssignmentValues {
  ipAssignmentScheme: IpAssignmentSchemeEnum;
  dhcpConfig?: DhcpDnsConfig;
  staticIpConfig?: StaticIpConfig;
  pppoeConfig?: PppoeConfig;
}

/** How a WAN or a device gets its IP address: the selected scheme, such as DHCP, and the settings of all schemes. */
export class IpAddressAssignment {
  /** The selected scheme. An unknown value from the service, for example for a mobile network, is displayed as DHCP. */
  ipAssignmentScheme: IpAssignmentSchemeEnum;
  dhcpConfig: DhcpDnsConfig;
  staticIpConfig: StaticIpConfig;
  pppoeConfig: PppoeConfig;

  constructor(source: IpAddressAssignmentBody | IpAddressAssignmentValues = {}) {
    if (IpAddressAssignment.instanceOfApi(source)) {
      this.ipAssignmentScheme = IpAssignmentSchemeEnum.read(source.ipAssignmentScheme);
      this.dhcpConfig = new DhcpDnsConfig(source.dhcpConfig ?? {});
      this.staticIpConfig = new StaticIpConfig(source.staticIpConfig ?? {});
      this.pppoeConfig = new PppoeConfig(source.pppoeConfig ?? {});
    } else {
      this.ipAssignmentScheme = source.ipAssignmentScheme;
      this.dhcpConfig = source.dhcpConfig ?? new DhcpDnsConfig();
      this.staticIpConfig = source.staticIpConfig ?? new StaticIpConfig();
      this.pppoeConfig = source.pppoeConfig ?? new PppoeConfig();
    }
  }

  static instanceOfApi(source: IpAddressAssignmentBody | IpAddressAssignmentValues): source is IpAddressAssignmentBody {
    return !(source.ipAssignmentScheme instanceof IpAssignmentSchemeEnum);
  }

  prepareData() {
    return {
      ipAssignmentScheme: this.ipAssignmentScheme.getApiId(),
      dhcpConfig: this.dhcpConfig.prepareData(),
      staticIpConfig: this.staticIpConfig.prepareData(),
      pppoeConfig: this.pppoeConfig.prepareData(),
    };
  }
}
