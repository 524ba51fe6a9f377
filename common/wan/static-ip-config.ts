import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { ifPresent } from '@common/core/records';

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
      const addressOf = (text?: string, netmask?: NetmaskEnum) =>
        ifPresent(text, address => new IpSubnet(address, netmask));
      this.netmask = NetmaskEnum.fromId(source.netmask) ?? NetmaskEnum.defaultValue;
      this.ipAddress = addressOf(source.ipAddress, this.netmask);
      this.ipGateway = addressOf(source.ipGateway, this.netmask);
      this.primaryDns = addressOf(source.primaryDns);
      this.secondaryDns = addressOf(source.secondaryDns);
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
    return {
      ipAddress: this.ipAddress?.toString(),
      netmask: this.netmask.getApiId(),
      ipGateway: this.ipGateway?.toString(),
      primaryDns: this.primaryDns?.toString(),
      secondaryDns: this.secondaryDns?.toString() || undefined,
    };
  }
}
