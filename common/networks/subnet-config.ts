import { IpSubnet, IpSubnetBody } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';

export class SubnetConfig extends IpSubnet {
  constructor(body?: IpSubnetBody | null) {
    super(body?.network, NetmaskEnum.fromId(body?.netmask));
  }

  static ipSubnet(address?: string, netmask?: NetmaskEnum) {
    return new SubnetConfig({ network: address, netmask: netmask?.id as string | undefined });
  }

  get network(): IpSubnet {
    return this;
  }

  isIpAddressInSubnet(address: IpSubnet) {
    return this.contains(address.getIpAddress());
  }

  getStr() {
    return this.getCIDRAddressStr();
  }

  override clone() {
    return new SubnetConfig(this.prepareData());
  }
}
