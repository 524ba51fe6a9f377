import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiDnsServerMode } from '@common/wire/networks';

export class DnsServersEnum extends EnumBase {
  static readonly members: DnsServersEnum[] = [];
  static readonly AUTOMATIC = this.addMember({
    apiId: ApiDnsServerMode.Automatic,
    ...textKeys('dns-servers.automatic', 'label', 'description'),
  });
  static readonly CUSTOM = this.addMember({
    apiId: ApiDnsServerMode.Custom,
    ...textKeys('dns-servers.custom', 'label', 'description'),
  });

  static readonly fallback = this.AUTOMATIC;
}
