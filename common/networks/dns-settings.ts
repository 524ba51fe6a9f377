import { IpSubnet } from '@common/core/ip-subnet';
import { apiIdAsRead } from '@common/core/records';

import { DnsServersEnum } from './dns-servers-enum';

export interface DnsSettingsReply {
  dnsServerAssignationMode?: string;
  automaticPrimaryDns?: string;
  automaticSecondaryDns?: string;
  customPrimaryDns?: string;
  customSecondaryDns?: string;
}

/** The name servers that a network hands to its clients. */
export class DnsSettings {
  readonly id = '';
  dnsServerMode: DnsServersEnum;
  automaticPrimaryDns?: IpSubnet;
  automaticSecondaryDns?: IpSubnet;
  customPrimaryDns?: IpSubnet;
  customSecondaryDns?: IpSubnet;
  private readonly modeAsRead?: string;

  constructor(reply?: DnsSettingsReply | null) {
    this.modeAsRead = reply?.dnsServerAssignationMode;
    this.dnsServerMode = DnsServersEnum.fromApiId(this.modeAsRead);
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
      dnsServerAssignationMode: apiIdAsRead(DnsServersEnum, this.dnsServerMode, this.modeAsRead),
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

/** No server is said by leaving it out. */
function textOf(address?: IpSubnet) {
  return address?.getIpAddress() || undefined;
}
