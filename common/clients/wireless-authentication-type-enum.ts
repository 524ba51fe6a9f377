import { EnumBase } from '@common/core/enum-base';
import { ApiClientAuthenticationType } from '@common/wire/clients';

export class WirelessAuthenticationTypeEnum extends EnumBase {
  static readonly members: WirelessAuthenticationTypeEnum[] = [];
  static readonly STA_AUTH_NONE = this.addMember({ apiId: ApiClientAuthenticationType.None });
  static readonly STA_AUTH_CAPTIVE_PORTAL = this.addMember({ apiId: ApiClientAuthenticationType.CaptivePortal });
  static readonly STA_AUTH_PSK = this.addMember({ apiId: ApiClientAuthenticationType.Psk });
  static readonly STA_AUTH_802_1X = this.addMember({ apiId: ApiClientAuthenticationType.Type8021X });
}
