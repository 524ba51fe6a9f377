import { IpSubnet } from '@common/core/ip-subnet';

import { DnsServersEnum } from './dns-servers-enum';

export interface DnsConfigBody {
  useStaticDns?: boolean;
  primaryDns?: string;
  secondaryDns?: string;
}

export class DnsConfig {
  dnsServerAssignationMode: DnsServersEnum;
  primaryDns?: IpSubnet;
  secondaryDns?: IpSubnet;

  constructor(body: DnsConfigBody = {}) {
    this.dnsServerAssignationMode = body.useStaticDns ? DnsServersEnum.CUSTOM : DnsServersEnum.AUTOMATIC;
    this.primaryDns = body.primaryDns ? new IpSubnet(body.primaryDns) : undefined;
    this.secondaryDns = body.secondaryDns ? new IpSubnet(body.secondaryDns) : undefined;
  }

  prepareData(): DnsConfigBody {
    return {
      useStaticDns: this.dnsServerAssignationMode === DnsServersEnum.CUSTOM,
      primaryDns: this.primaryDns?.toString(),
      secondaryDns: this.secondaryDns?.toString(),
    };
  }
}
