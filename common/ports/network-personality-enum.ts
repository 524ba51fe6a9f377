import { EnumBase } from '@common/core/enum-base';
import { ApiNetworkPersonality } from '@common/wire/networks';

/** Whether a port belongs to the local network or to the internet side. */
export class NetworkPersonalityEnum extends EnumBase {
  static readonly members: NetworkPersonalityEnum[] = [];
  static readonly LAN = this.addMember({ apiId: ApiNetworkPersonality.Lan, str: 'network-personality-enum.LAN.str' });
  static readonly WAN = this.addMember({ apiId: ApiNetworkPersonality.Wan, str: 'network-personality-enum.WAN.str' });

  static readonly fallback = this.LAN;
}
