import { DayEnum } from '@common/core/day-enum';
import { IpSubnet } from '@common/core/ip-subnet';
import { EthernetPortTaggingEnum } from '@common/ports/ethernet-port-tagging-enum';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';

import { BandwidthLimitModeEnum } from './bandwidth-limit-mode-enum';
import { DnsServersEnum } from './dns-servers-enum';
import { IpAddressingModeEnum } from './ip-addressing-mode-enum';
import { NetworkIpSettings } from './network-ip-settings';
import { NetworkSecurityEnum } from './network-security-enum';
import { NetworkTypeEnum } from './network-type-enum';
import { SubnetConfig } from './subnet-config';
import { WiredNetworkEntity } from './wired-network-entity';
import { WiredNetworkTypeEnum } from './wired-network-type-enum';
import { WirelessNetwork } from './wireless-network';

// Changing one setting of a network must change only that setting in the request. All values below differ from the
// defaults, so that the tests notice a lost value.

const SCOPE = {
  dns: {
    kind: 'dns',
    dnsServerAssignationMode: 'custom',
    automaticPrimaryDns: '1.1.1.1',
    customPrimaryDns: '9.9.9.9',
    customSecondaryDns: '8.8.8.8',
  },
  domainName: 'hotel.example',
  network: '10.20.0.0',
  netmask: '255.255.0.0',
  ipReservations: [
    { macAddress: 'AA:BB:CC:00:00:01', ipAddress: '10.20.0.5' },
    { macAddress: 'AA:BB:CC:00:00:02', ipAddress: '10.20.3.6' },
  ],
};
const READ_SCOPE = {
  ...SCOPE,
  ipReservations: [
    { ...SCOPE.ipReservations[0], clientType: 'wired', clientId: 'c', clientName: 'Till' },
    { ...SCOPE.ipReservations[1], deviceModel: 'VA64', deviceId: 'd' },
  ],
};

const RADIUS = {
  serverHost: '10.0.0.7',
  sharedSecret: 's3cret',
  timeout: 9,
  retryCount: 2,
  authPort: 1645,
  accountingPort: 1646,
};
const SERVICE = {
  serviceType: 'DLNA Print',
  macAddress: 'aa:bb:cc:00:00:03',
  ipAddress: '10.20.0.9',
  vlanId: 20,
  name: 'Printer',
  networkId: 'w',
  networkName: 'Office',
  isShared: true,
  serviceTags: [{ tag: 'ipp', port: 631 }],
};

const WIRELESS = {
  authentication: '802.1x',
  security: 'wpa2',
  networkName: 'Staff',
  isEnabled: true,
  useVlan: true,
  vlanId: 20,
  wiredNetworkId: 'wired',
  isSsidHidden: true,
  isWireless: true,
  type: 'employee',
  preSharedKey: 'correct horse',
  isCaptivePortalEnabled: false,
  ipAddressingMode: 'internal',
  dhcpScope: SCOPE,
  isAvailableOn24GHzRadioBand: false,
  isAvailableOn5GHzRadioBand: true,
  isAvailableOn6GHzRadioBand: false,
  isLegacy80211bRatesEnabled: true,
  isHighEfficiency11axEnabled: false,
  isHighEfficiency11axOfdmaEnabled: true,
  isDynamicMulticastOptimizationEnabled: true,
  isBroadcastOnAllBoundApsOnAllBands: false,
  accessPoints: [
    {
      isBoundToNetwork: true,
      deviceId: 'ap1',
      deviceName: 'Lobby',
      deviceModel: 'VA66E',
      radioBandMapping: '5ghz_and_6ghz',
      enabledRadioBands: ['5ghz', '6ghz'],
    },
    {
      isBoundToNetwork: false,
      deviceId: 'ap2',
      deviceName: 'Bar',
      deviceModel: 'VA99',
      radioBandMapping: '5ghz_and_7ghz',
      enabledRadioBands: ['7ghz'],
    },
  ],
  radiusProfileId: 'profile',
  isRadiusAccountingEnabled: true,
  radiusServerPrimary: RADIUS,
  isSecondaryRadiusServerEnabled: true,
  radiusServerSecondary: { ...RADIUS, serverHost: 'radius.example' },
  radiusNasIdentifier: 'hotel',
  radiusNasIpSettings: { useNasIpAddress: true, nasIpAddress: '10.0.0.2' },
  schedule: {
    activeDays: ['monday', 'saturday'],
    activeTimeRange: { enabled: true, startTime: '07:30', endTime: '01:00' },
  },
  weekSchedule: {
    schedulePerWeekdayMap: {
      monday: { enabled: true, activeAllDay: false, startTime: '06:00', endTime: '14:00' },
      sunday: { enabled: false, activeAllDay: true, startTime: '09:00', endTime: '17:00' },
    },
  },
  activeSchedule: 'week',
  isBandwidthLimitEnabled: true,
  bandwidthLimitMode: 'perNetwork',
  perNetworkDownstreamBandwidthLimitInMbps: 50,
  perNetworkUpstreamBandwidthLimitInMbps: 10,
  isAccessRestricted: true,
  isInternetAllowed: false,
  isIntraSubnetTrafficAllowed: true,
  isSpecificDestinationsAllowed: true,
  allowedDestinations: ['10.0.0.9'],
  localTarvixServices: [SERVICE],
  sharedTarvixServices: [
    { ...SERVICE, serviceType: 'hologram', macAddress: 'aa:bb:cc:00:00:04', ipAddress: 'fe80::4' },
  ],
};
const READ_WIRELESS = {
  ...WIRELESS,
  id: 'n',
  isDeletable: true,
  dhcpScope: READ_SCOPE,
  schedule: { ...WIRELESS.schedule, state: { active: true } },
  blockedApplications: ['gaming'],
  perClientBandwidthLimitInMbps: 5,
  allowList: { id: 'a', isExtendAllowListEnabled: false, isAllowListEnabled: true, allowListState: 'allowed' },
  health: 'poor',
  wirelessClientsCount: 7,
};
const {
  radiusProfileId,
  isRadiusAccountingEnabled,
  radiusServerPrimary,
  isSecondaryRadiusServerEnabled,
  radiusServerSecondary,
  radiusNasIdentifier,
  radiusNasIpSettings,
  ...WITHOUT_RADIUS
} = WIRELESS;
const RADIUS_KEYS = Object.keys({
  radiusProfileId,
  isRadiusAccountingEnabled,
  radiusServerPrimary,
  isSecondaryRadiusServerEnabled,
  radiusServerSecondary,
  radiusNasIdentifier,
  radiusNasIpSettings,
});

const WIRED = {
  wiredNetworkName: 'Office',
  isEnabled: true,
  type: 'voice',
  shouldApplyNetworkSecurityProtections: true,
  vlanId: 20,
  useDhcpScope: true,
  dhcpScope: SCOPE,
  isAccessRestricted: true,
  isInternetAllowed: true,
  isIntraSubnetTrafficAllowed: true,
  isSpecificDestinationsAllowed: true,
  allowedDestinations: ['10.0.0.9', '10.0.0.10'],
  isIpRoutingEnabled: true,
  ipRoutingConfig: { isStatic: true, staticIpAddress: '10.20.0.254', staticSubnetMask: '255.255.0.0' },
  devicePortMappings: [
    {
      deviceId: 'switch',
      portMappings: [
        {
          portNumber: 0,
          mapping: 'tagged',
          directlyConnectedDeviceId: 'ap1',
          directlyConnectedDeviceMacAddress: 'AA:BB',
          directlyConnectedDeviceModel: 'VA99',
          isUplink: false,
          isVoiceClientConnected: true,
          memberOfTrunkNumber: 1,
        },
        { portNumber: 1, mapping: 'untagged' },
        { portNumber: 2, mapping: 'double-tagged' },
        { portNumber: 3 },
      ],
    },
  ],
  isGuestPortalEnabled: true,
  isIgmpSnoopingEnabled: true,
};
const READ_WIRED = {
  ...WIRED,
  id: 'w',
  isManagement: true,
  dhcpScope: READ_SCOPE,
  wirelessNetworks: [READ_WIRELESS],
  health: 'good',
  wiredClientsCount: 3,
};

type Body = Record<string, unknown>;
const sentBy = (network: { prepareData(): object }) => JSON.parse(JSON.stringify(network.prepareData())) as Body;
const changedKeys = (before: Body, after: Body) =>
  [...new Set([...Object.keys(before), ...Object.keys(after)])]
    .filter(key => JSON.stringify(before[key]) !== JSON.stringify(after[key]))
    .sort();

describe('saving a wireless network', () => {
  it.each<[string, object, object]>([
    ['with a RADIUS server', READ_WIRELESS, WIRELESS],
    [
      'with a password and an allow list',
      { ...READ_WIRELESS, authentication: 'psk' },
      {
        ...WITHOUT_RADIUS,
        authentication: 'psk',
        allowList: { id: 'a', isExtendAllowListEnabled: false, isAllowListEnabled: true },
      },
    ],
    [
      'for guests on 6 GHz',
      {
        ...READ_WIRELESS,
        type: 'guest',
        authentication: 'none',
        security: 'owe',
        isGuestPortalEnabled: true,
        isAvailableOn6GHzRadioBand: true,
      },
      {
        ...WITHOUT_RADIUS,
        type: 'guest',
        authentication: 'none',
        security: 'owe',
        isGuestPortalEnabled: true,
        isCaptivePortalEnabled: true,
        isAvailableOn6GHzRadioBand: true,
      },
    ],
    [
      'with values that this version does not know',
      {
        ...READ_WIRELESS,
        type: 'video',
        authentication: 'passkey',
        security: 'wpa4',
        ipAddressingMode: 'ipv6',
        activeSchedule: 'lunar',
      },
      {
        ...WITHOUT_RADIUS,
        type: 'video',
        authentication: 'passkey',
        security: 'wpa4',
        ipAddressingMode: 'ipv6',
        dhcpScope: undefined,
        activeSchedule: 'lunar',
        allowList: { id: 'a', isExtendAllowListEnabled: false, isAllowListEnabled: true },
      },
    ],
  ])('%s: sends back the values of the response', (_, read, sent) => {
    const network = new WirelessNetwork(read);
    expect(sentBy(network)).toEqual(JSON.parse(JSON.stringify(sent)));
    expect(sentBy(network.clone())).toEqual(sentBy(network));
  });

  it.each<[string, (network: WirelessNetwork) => unknown, string[]]>([
    ['the name', network => (network.ssid = 'Crew'), ['networkName']],
    ['the type', network => (network.type = NetworkTypeEnum.GUEST), ['isGuestPortalEnabled', 'type']],
    [
      'the security',
      network => (network.security = NetworkSecurityEnum.WPA3_PERSONAL),
      ['allowList', 'authentication', 'security', ...RADIUS_KEYS].sort(),
    ],
    ['a RADIUS server', network => (network.radiusServerPrimary.timeout = 10), ['radiusServerPrimary']],
    ['an access point', network => (network.boundAccessPoints[1].isBoundToNetwork = true), ['accessPoints']],
    ['the carrying wired network', network => (network.wiredNetworkId = null), ['wiredNetworkId']],
    [
      'the IP addressing mode',
      network => (network.ipAddressingMode = IpAddressingModeEnum.NETWORK),
      ['dhcpScope', 'ipAddressingMode'],
    ],
    [
      'the DNS server mode',
      network => (network.dhcpScope!.dns!.dnsServerMode = DnsServersEnum.AUTOMATIC),
      ['dhcpScope'],
    ],
    ['the type of schedule', network => (network.schedule.activeSchedule = ScheduleTypeEnum.NONE), ['activeSchedule']],
    [
      'a day of the schedule',
      network => (network.schedule.simpleSchedule.scheduledDays = [DayEnum.SUNDAY]),
      ['schedule'],
    ],
    [
      'the bandwidth limit mode',
      network => (network.bandwidthLimitMode = BandwidthLimitModeEnum.PER_CLIENT),
      [
        'bandwidthLimitMode',
        'perClientBandwidthLimitInMbps',
        'perNetworkDownstreamBandwidthLimitInMbps',
        'perNetworkUpstreamBandwidthLimitInMbps',
      ],
    ],
    ['a shared service', network => (network.otherNetworkSharedServices[0].isShared = false), ['sharedTarvixServices']],
  ])('changing %s affects only the related keys of the body, and not the original', (_, change, keys) => {
    const stored = new WirelessNetwork(READ_WIRELESS);
    const edited = stored.clone();
    change(edited);
    expect(changedKeys(sentBy(stored), sentBy(edited))).toEqual(keys);
    expect(sentBy(stored)).toEqual(WIRELESS);
    expect(stored.isEqual(edited)).toBe(false);
  });

  it("keeps values in a copy although the current settings don't use them", () => {
    const edited = new WirelessNetwork({
      ...READ_WIRELESS,
      authentication: '802.1x',
      security: 'wpa3',
      isAvailableOn6GHzRadioBand: true,
    }).clone();
    edited.security = NetworkSecurityEnum.WPA2_ENTERPRISE;
    edited.radiusServerPrimary.sharedSecret = '';
    edited.radiusProfileId = undefined;
    const further = edited.clone();
    further.security = NetworkSecurityEnum.WPA3_ENTERPRISE;
    expect(sentBy(further)).toMatchObject({ isAvailableOn6GHzRadioBand: true });
    expect(further.radiusServerPrimary.serverHost).toBe('10.0.0.7');
    expect(sentBy(further)).not.toHaveProperty('radiusProfileId');
  });

  it.each([
    [
      { isAvailableOn24GHzRadioBand: false, isAvailableOn5GHzRadioBand: false, isAvailableOn6GHzRadioBand: true },
      'wpa2',
      [true, true, false],
    ],
    [
      { isAvailableOn24GHzRadioBand: true, isAvailableOn5GHzRadioBand: false, isAvailableOn6GHzRadioBand: true },
      'wpa2',
      [true, false, false],
    ],
    [
      { isAvailableOn24GHzRadioBand: false, isAvailableOn5GHzRadioBand: false, isAvailableOn6GHzRadioBand: true },
      'wpa3',
      [false, false, true],
    ],
  ])('moves a network from %j with %s to bands that its security allows', (bands, security, sent) => {
    const body = sentBy(new WirelessNetwork({ ...bands, authentication: 'psk', security }));
    expect([
      body['isAvailableOn24GHzRadioBand'],
      body['isAvailableOn5GHzRadioBand'],
      body['isAvailableOn6GHzRadioBand'],
    ]).toEqual(sent);
  });
});

describe('saving a wired network', () => {
  it.each<[string, object, object]>([
    ['with DHCP on', READ_WIRED, WIRED],
    ['with DHCP off', { ...READ_WIRED, useDhcpScope: false }, { ...WIRED, useDhcpScope: false }],
    ['with an incompatible guest portal', { ...READ_WIRED, isGuestPortalIncompatible: true }, WIRED],
    [
      'with values that this version does not know',
      {
        ...READ_WIRED,
        type: 'video',
        dhcpScope: { ...SCOPE, dns: { ...SCOPE.dns, dnsServerAssignationMode: 'infrastructure' } },
      },
      {
        ...WIRED,
        type: 'video',
        dhcpScope: { ...SCOPE, dns: { ...SCOPE.dns, dnsServerAssignationMode: 'infrastructure' } },
      },
    ],
  ])('%s: sends back the values of the response', (_, read, sent) => {
    const network = new WiredNetworkEntity(read);
    expect(sentBy(network)).toEqual(sent);
    expect(sentBy(network.clone())).toEqual(sent);
  });

  it.each<[string, (network: WiredNetworkEntity) => unknown, string[]]>([
    ['the type', network => (network.type = WiredNetworkTypeEnum.EMPLOYEE), ['type']],
    ['the VLAN', network => (network.vlanId = null), ['vlanId']],
    [
      'a port',
      network => (network.devicePortMappings[0].getPortMapping(0)!.mapping = EthernetPortTaggingEnum.ABSENT),
      ['devicePortMappings'],
    ],
    ['the routing address', network => (network.ipRoutingConfig.staticSubnet = undefined), ['ipRoutingConfig']],
    [
      'the subnet',
      network =>
        (network.dhcpScope = NetworkIpSettings.fromIpSubnet(
          new SubnetConfig({ network: '10.20.0.0', netmask: '255.255.255.0' }),
          network.dhcpScope!.ipReservations,
        )),
      ['dhcpScope'],
    ],
    [
      'a reservation',
      network => (network.dhcpScope!.ipReservations[0].ipAddress = new IpSubnet('10.20.0.6')),
      ['dhcpScope'],
    ],
    ['the allowed destinations', network => network.allowedDestinations.pop(), ['allowedDestinations']],
  ])('changing %s affects only the related keys of the body, and not the original', (_, change, keys) => {
    const stored = new WiredNetworkEntity(READ_WIRED);
    const edited = stored.clone();
    change(edited);
    expect(changedKeys(sentBy(stored), sentBy(edited))).toEqual(keys);
    expect(sentBy(stored)).toEqual(WIRED);
  });

  it('clears the DHCP scope in the body if DHCP is switched off, but keeps it in the record', () => {
    const network = new WiredNetworkEntity(READ_WIRED).clone();
    network.useDhcpScope = false;
    expect(sentBy(network.clone())).toEqual({ ...WIRED, useDhcpScope: false, dhcpScope: null });
    network.useDhcpScope = true;
    expect(sentBy(network)).toEqual(WIRED);
  });

  it('leaves out reservations outside the subnet', () => {
    const network = new WiredNetworkEntity(READ_WIRED);
    const { ipReservations } = network.dhcpScope!;
    const smaller = NetworkIpSettings.fromIpSubnet(
      new SubnetConfig({ network: '10.20.0.0', netmask: '255.255.255.0' }),
      ipReservations,
    );
    expect(smaller.prepareData()).toMatchObject({ domainName: null, ipReservations: [SCOPE.ipReservations[0]] });
    expect(
      new NetworkIpSettings({ network: 'unset', ipReservations: READ_SCOPE.ipReservations }).prepareData(),
    ).toEqual({ domainName: null });
  });
});
