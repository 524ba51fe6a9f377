import { IpSubnet } from '@common/core/ip-subnet';

import { DnsServersEnum } from './dns-servers-enum';

export interface DnsSettingsReply {
  dnsServerAssignationMode?: string;
  automaticPrimaryDns?: string;
  automaticSecondaryDns?: string;
  customPrimaryDns?: string;
  customSecondaryDns?: string;
}

/** The DNS servers that a network announces to its clients. */
export class DnsSettings {
  readonly id = '';
  dnsServerMode: DnsServersEnum;
  automaticPrimaryDns?: IpSubnet;
  automaticSecondaryDns?: IpSubnet;
  customPrimaryDns?: IpSubnet;
  customSecondaryDns?: IpSubnet;

  constructor(reply?: DnsSettingsReply | null) {
    this.dnsServerMode = DnsServersEnum.read(reply?.dnsServerAssignationMode);
    this.automaticPrimaryDns = addressOf(reply?.automaticPrimaryDns);
    this.automaticSecondaryDns = addressOf(reply?.automaticSecondaryDns);
    this.customPrimaryDns = addressOf(reply?.customPrimaryDns);
    this.customSecondaryDns = addressOf(reply?.customSecondaryDns);
  }

  clone() {
    return new DnsSettings(this.prepareData());
  }

  prepareData() {
    return {
      kind: 'dns',
      dnsServerAssignationMode: this.dnsServerMode.getApiId() as string,
      automaticPrimaryDns: textOf(this.automaticPrimaryDns),
      automaticSecondaryDns: textOf(this.automaticSecondaryDns),
      customPrimaryDns: textOf(this.customPrimaryDns),
      customSecondaryDns: textOf(this.customSecondaryDns),
    };
  }
}

function addressOf(text?: string) {
  return text ? new IpSubnet(text) : undefined;
}

/** Returns `undefined` if there is no address: the request then omits the key. */
function textOf(address?: IpSubnet) {
  return address?.getIpAddress() || undefined;
}
