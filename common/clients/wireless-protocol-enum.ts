import { EnumBase } from '@common/core/enum-base';
import { ApiWirelessProtocol } from '@common/wire/clients';

/**
 * The Wi-Fi standard that a client uses. Its text is the name of the generation, such as "Wi-Fi 6". The oldest
 * standards have no text.
 */
export class WirelessProtocolEnum extends EnumBase {
  static readonly members: WirelessProtocolEnum[] = [];
  static readonly IEEE_802_11_A = this.addMember({ apiId: ApiWirelessProtocol.Type80211A });
  static readonly IEEE_802_11_B = this.addMember({ apiId: ApiWirelessProtocol.Type80211B });
  static readonly IEEE_802_11_G = this.addMember({ apiId: ApiWirelessProtocol.Type80211G });
  static readonly IEEE_802_11_N = this.addMember({
    apiId: ApiWirelessProtocol.Type80211N,
    str: 'wireless-protocol-enum.IEEE_802_11_N.str',
  });
  static readonly IEEE_802_11_AC = this.addMember({
    apiId: ApiWirelessProtocol.Type80211Ac,
    str: 'wireless-protocol-enum.IEEE_802_11_AC.str',
  });
  static readonly IEEE_802_11_AX = this.addMember({
    apiId: ApiWirelessProtocol.Type80211Ax,
    str: 'wireless-protocol-enum.IEEE_802_11_AX.str',
  });

  get hasStandardizedGenerationalNumbering() {
    return !!this.getStr();
  }
}
