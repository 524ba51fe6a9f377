import { BandwidthUsageEnum } from './bandwidth-usage-enum';
import { NetworkSecurityEnum } from './network-security-enum';
import { NetworkTypeEnum } from './network-type-enum';
import { SecurityLevelEnum } from './security-level-enum';
import { WiredNetworkTypeEnum } from './wired-network-type-enum';
import { WirelessSecurityEnum } from './wireless-security-enum';

describe('network enumerations', () => {
  it.each([
    [SecurityLevelEnum.OPEN, WirelessSecurityEnum.OWE, NetworkSecurityEnum.ENHANCED_OPEN],
    [SecurityLevelEnum.AUTHENTICATION_SERVER, WirelessSecurityEnum.WPA3, NetworkSecurityEnum.WPA3_ENTERPRISE],
    [SecurityLevelEnum.OPEN, WirelessSecurityEnum.WPA2, NetworkSecurityEnum.WPA3_PERSONAL],
    [undefined, undefined, NetworkSecurityEnum.WPA3_PERSONAL],
  ])('combines authentication and security into one choice (%#)', (level, security, expected) => {
    expect(NetworkSecurityEnum.from(level, security)).toBe(expected);
  });

  it('offers the security choices of each kind of network', () => {
    const ids = (type: NetworkTypeEnum) => NetworkSecurityEnum.getMembersBySupportedType(type).map(member => member.id);
    expect(ids(NetworkTypeEnum.GUEST)).toEqual(['open', 'enhanced-open', 'wpa2-personal', 'wpa3-personal']);
    expect(ids(NetworkTypeEnum.MAIN)).toEqual(['wpa2-personal', 'wpa3-personal', 'wpa2-enterprise', 'wpa3-enterprise']);
    expect(ids(NetworkTypeEnum.DEFAULT)).toEqual([]);
  });

  it('handles missing and unknown types', () => {
    expect(NetworkTypeEnum.fromApiId(undefined)).toBeUndefined();
    expect(NetworkTypeEnum.fromApiId('voice')).toBeUndefined();
    expect(NetworkTypeEnum.fromId('employee')).toBe(NetworkTypeEnum.MAIN);
    expect(WiredNetworkTypeEnum.fromApiId('video')).toBe(WiredNetworkTypeEnum.EMPLOYEE);
  });

  it('lists bandwidth limits in ascending order, up to the maximum of the site', () => {
    expect(BandwidthUsageEnum.getStepValues()).toEqual([1, 2, 3, 5, 10, 25, 50, 100, 250, 500, 750, 1000]);
    expect(BandwidthUsageEnum.getStepValues(100).at(-1)).toBe(100);
    expect(BandwidthUsageEnum.getStepValues(0)).toEqual([]);
    expect([2000, 300].map(limit => BandwidthUsageEnum.getMaxConfigurableValue(limit))).toEqual([1000, 300]);
    expect(BandwidthUsageEnum.members[0]).toBe(BandwidthUsageEnum.LIMIT_1_GBPS);
  });
});
