import type {
  ApiBandwidthLimitMode,
  ApiIpAddressingMode,
  ApiDnsServerMode,
  ApiNetworkAuthentication,
  ApiNetworkType,
  ApiWiredNetworkType,
  ApiWirelessSecurity,
} from '@common/wire/networks';
import type { ApiDay, ApiScheduleKind } from '@common/wire/policies';
import { ApiRadioBand } from '@common/wire/radios';

export interface DhcpScope {
  dns?: {
    dnsServerAssignationMode: ApiDnsServerMode;
    automaticPrimaryDns?: string;
    automaticSecondaryDns?: string;
    customPrimaryDns?: string;
    customSecondaryDns?: string;
  };
  domainName?: string | null;
  network?: string;
  netmask?: string;
  ipReservations?: { macAddress: string; ipAddress: string }[];
}

export interface RadiusServer {
  serverHost: string;
  sharedSecret?: string;
  timeout: number;
  retryCount: number;
  authPort: number;
  accountingPort: number;
}

/** The schedule format of networks and of the PoE schedule. */
export interface WeeklySchedule {
  activeSchedule: ApiScheduleKind;
  schedule: { activeDays: ApiDay[]; activeTimeRange: { enabled: boolean; startTime?: string; endTime?: string } };
  weekSchedule: {
    schedulePerWeekdayMap: Record<
      ApiDay,
      { enabled: boolean; activeAllDay: boolean; startTime?: string; endTime?: string }
    >;
  };
}

/** User settings of a wired network. */
export interface WiredNetworkSettings {
  wiredNetworkName: string;
  isEnabled: boolean;
  type: ApiWiredNetworkType;
  vlanId: number | null;
  useDhcpScope: boolean;
  dhcpScope: DhcpScope | null;
  shouldApplyNetworkSecurityProtections: boolean;
  isIgmpSnoopingEnabled: boolean;
  isAccessRestricted: boolean;
  isInternetAllowed: boolean;
  isIntraSubnetTrafficAllowed: boolean;
  isSpecificDestinationsAllowed: boolean;
  allowedDestinations: string[];
  isIpRoutingEnabled: boolean;
  ipRoutingConfig: { isStatic: boolean; staticIpAddress?: string; staticSubnetMask?: string };
  isGuestPortalEnabled: boolean;
}

export interface WiredNetwork {
  readonly id: string;
  /** Whether this is the management network, which the devices themselves use. Each site has exactly one. */
  readonly isManagement: boolean;
  settings: WiredNetworkSettings;
}

/** User settings of a wireless network. */
export interface WirelessNetworkSettings extends WeeklySchedule {
  networkName: string;
  isEnabled: boolean;
  type: ApiNetworkType;
  authentication: ApiNetworkAuthentication;
  security: ApiWirelessSecurity;
  preSharedKey?: string;
  isSsidHidden: boolean;
  wiredNetworkId: string | null;
  ipAddressingMode: ApiIpAddressingMode;
  dhcpScope?: DhcpScope;
  isGuestPortalEnabled: boolean;
  isAvailableOn24GHzRadioBand: boolean;
  isAvailableOn5GHzRadioBand: boolean;
  isAvailableOn6GHzRadioBand: boolean;
  isLegacy80211bRatesEnabled: boolean;
  isHighEfficiency11axEnabled: boolean;
  isHighEfficiency11axOfdmaEnabled: boolean;
  isDynamicMulticastOptimizationEnabled: boolean;
  isBroadcastOnAllBoundApsOnAllBands: boolean;
  radiusProfileId?: string;
  radiusServerPrimary?: RadiusServer | null;
  isSecondaryRadiusServerEnabled?: boolean;
  radiusServerSecondary?: RadiusServer | null;
  isRadiusAccountingEnabled?: boolean;
  radiusNasIdentifier?: string;
  radiusNasIpSettings?: { useNasIpAddress: boolean; nasIpAddress: string | null };
  isAccessRestricted: boolean;
  isInternetAllowed: boolean;
  isIntraSubnetTrafficAllowed: boolean;
  isSpecificDestinationsAllowed: boolean;
  allowedDestinations: string[];
  isBandwidthLimitEnabled: boolean;
  bandwidthLimitMode?: ApiBandwidthLimitMode;
  perClientBandwidthLimitInMbps?: number;
  perClientUploadBandwidthLimitInMbps?: number;
  perNetworkDownstreamBandwidthLimitInMbps?: number;
  perNetworkUpstreamBandwidthLimitInMbps?: number;
}

export interface WirelessNetwork {
  readonly id: string;
  settings: WirelessNetworkSettings;
}

/** Returns the radio bands that the user has selected for a wireless network. */
export const selectedBandsOf = ({ settings }: WirelessNetwork): ApiRadioBand[] =>
  [
    settings.isAvailableOn24GHzRadioBand && ApiRadioBand.Type24Ghz,
    settings.isAvailableOn5GHzRadioBand && ApiRadioBand.Type5Ghz,
    settings.isAvailableOn6GHzRadioBand && ApiRadioBand.Type6Ghz,
  ].filter(band => !!band);
