import { SubnetConfig } from './subnet-config';

export interface IpRoutingConfigBody {
  isStatic?: boolean;
  staticIpAddress?: string;
  staticSubnetMask?: string;
}

/** The IP address of a switch in a network that the switch routes. */
export class IpRoutingConfig {
  isStatic: boolean;
  staticSubnet?: SubnetConfig;

  constructor(reply?: IpRoutingConfigBody | null) {
    const { staticIpAddress: network, staticSubnetMask: netmask } = reply ?? {};
    this.isStatic = !!reply?.isStatic;
    this.staticSubnet = network && netmask ? new SubnetConfig({ network, netmask }) : undefined;
  }

  get staticIpAddress() {
    return this.staticSubnet?.network;
  }

  get staticSubnetMask() {
    return this.staticSubnet?.netmask;
  }

  prepareData(): IpRoutingConfigBody {
    const { network: staticIpAddress, netmask: staticSubnetMask } = this.staticSubnet?.prepareData() ?? {};
    return { isStatic: this.isStatic, staticIpAddress, staticSubnetMask };
  }
}
