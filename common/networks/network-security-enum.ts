import { EnumBase, EnumRecord } from '@common/core/enum-base';

import { NetworkTypeEnum } from './network-type-enum';
import { SecurityLevelEnum } from './security-level-enum';
import { WirelessSecurityEnum } from './wireless-security-enum';

interface NetworkSecurityRecord extends EnumRecord {
  authenticationLevel: SecurityLevelEnum;
  securityType: WirelessSecurityEnum;
  supportedNetworkTypes: readonly NetworkTypeEnum[];
}

/** The security choices of a wireless network. The service stores each as two values: authentication and security. */
export class NetworkSecurityEnum extends EnumBase<NetworkSecurityRecord> {
  static readonly members: NetworkSecurityEnum[] = [];

  static readonly OPEN = this.addRanked({
    id: 'open',
    str: 'network-security-enum.OPEN.str',
    authenticationLevel: SecurityLevelEnum.OPEN,
    securityType: WirelessSecurityEnum.OPEN,
    supportedNetworkTypes: [NetworkTypeEnum.GUEST],
  });

  static readonly ENHANCED_OPEN = this.addRanked({
    id: 'enhanced-open',
    str: 'network-security-enum.ENHANCED_OPEN.str',
    authenticationLevel: SecurityLevelEnum.OPEN,
    securityType: WirelessSecurityEnum.OWE,
    supportedNetworkTypes: [NetworkTypeEnum.GUEST],
  });

  static readonly WPA2_PERSONAL = this.addRanked({
    id: 'wpa2-personal',
    str: 'network-security-enum.WPA2_PERSONAL.str',
    authenticationLevel: SecurityLevelEnum.NETWORK_PASSWORD,
    securityType: WirelessSecurityEnum.WPA2,
    supportedNetworkTypes: [NetworkTypeEnum.GUEST, NetworkTypeEnum.MAIN],
  });

  static readonly WPA3_PERSONAL = this.addRanked({
    id: 'wpa3-personal',
    str: 'network-security-enum.WPA3_PERSONAL.str',
    authenticationLevel: SecurityLevelEnum.NETWORK_PASSWORD,
    securityType: WirelessSecurityEnum.WPA3,
    supportedNetworkTypes: [NetworkTypeEnum.GUEST, NetworkTypeEnum.MAIN],
  });

  static readonly WPA2_ENTERPRISE = this.addRanked({
    id: 'wpa2-enterprise',
    str: 'network-security-enum.WPA2_ENTERPRISE.str',
    authenticationLevel: SecurityLevelEnum.AUTHENTICATION_SERVER,
    securityType: WirelessSecurityEnum.WPA2,
    supportedNetworkTypes: [NetworkTypeEnum.MAIN],
  });

  static readonly WPA3_ENTERPRISE = this.addRanked({
    id: 'wpa3-enterprise',
    str: 'network-security-enum.WPA3_ENTERPRISE.str',
    authenticationLevel: SecurityLevelEnum.AUTHENTICATION_SERVER,
    securityType: WirelessSecurityEnum.WPA3,
    supportedNetworkTypes: [NetworkTypeEnum.MAIN],
  });

  /**
   * Returns the member with these two values. For an unknown pair, returns WPA3 Personal, the safest choice that works
   * without a RADIUS server.
   */
  static from(level?: SecurityLevelEnum, security?: WirelessSecurityEnum) {
    const same = ({ authenticationLevel, securityType }: NetworkSecurityRecord) =>
      authenticationLevel === level && securityType === security;
    return this.members.find(member => same(member.memberItem)) ?? this.WPA3_PERSONAL;
  }

  static fromApiIds(authentication?: string, security?: string) {
    return this.from(SecurityLevelEnum.fromApiId(authentication), WirelessSecurityEnum.fromApiId(security));
  }

  static getMembersBySupportedType(type: NetworkTypeEnum) {
    return this.members
      .filter(member => member.memberItem.supportedNetworkTypes.some(supported => supported === type.shown))
      .sort((a, b) => a.compareTo(b));
  }

  get authenticationLevel() {
    return this.memberItem.authenticationLevel;
  }

  get securityType() {
    return this.memberItem.securityType;
  }

  get isWpa3Enabled() {
    return [WirelessSecurityEnum.OWE, WirelessSecurityEnum.WPA3].includes(this.securityType);
  }
}
