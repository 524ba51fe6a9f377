import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';

export interface StaticIpConfigBody {
  ipAddress?: string;
  netmask?: string;
  ipGateway?: string;
  primaryDns?: string;
  secondaryDns?: string;
}

interface StaticIpConfigValues {
  ipAddress: IpSubnet;
  netmask?: NetmaskEnum;
  ipGateway?: IpSubnet;
  primaryDns?: IpSubnet;
  secondaryDns?: IpSubnet;
}

export class StaticIpConfig {
  ipAddress?: IpSubnet;
  netmask: NetmaskEnum;
  ipGateway?: IpSubnet;
  primaryDns?: IpSubnet;
  secondaryDns?: IpSubnet;

  constructor(source: StaticIpConfigBody | StaticIpConfigValues = {}) {
    if (StaticIpConfig.instanceOfApi(source)) {
      this.netmask = NetmaskEnum.fromId(source.netmask) ?? NetmaskEnum.defaultValue;
      this.ipAddress = new IpSubnet(source.ipAddress, this.netmask);
      this.ipGateway = new IpSubnet(source.ipGateway, this.netmask);
      this.primaryDns = new IpSubnet(source.primaryDns);
      this.secondaryDns = new IpSubnet(source.secondaryDns);
    } else {
      this.netmask = source.netmask ?? NetmaskEnum.defaultValue;
      this.ipAddress = source.ipAddress;
      this.ipGateway = source.ipGateway;
      this.primaryDns = source.primaryDns;
      this.secondaryDns = source.secondaryDns;
    }
  }

  static instanceOfApi(source: StaticIpConfigBody | StaticIpConfigValues): source is StaticIpConfigBody {
    return !(source.ipAddress instanceof IpSubnet);
  }

  prepareData(): StaticIpConfigBody {
    const secondaryDns = this.secondaryDns?.toString();
    return {
      ipAddress: this.ipAddress?.toString(),
      netmask: this.netmask.getApiId(),
      ipGateway: this.ipGateway?.toString(),
      primaryDns: this.primaryDns?.toString(),
      ...(secondaryDns && { secondaryDns }),
    };
  }
}
