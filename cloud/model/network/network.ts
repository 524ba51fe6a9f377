import { ApiApplicationCategory, ApiDay, ApiPolicyAction, ApiScheduleKind } from '@common/wire/policies';
import type { ApiOperatingSystem } from '@common/wire/clients';
import { ApiDeviceType, type ApiLinkType } from '@common/wire/devices';
import {
  ApiGuestPortalType,
  ApiIpAddressingMode,
  ApiIpAssignmentScheme,
  ApiNetworkAuthentication,
  ApiNetworkType,
  type ApiSharedServiceType,
  type ApiSocialLogin,
  ApiWanRedundancyMode,
  ApiWirelessSecurity,
} from '@common/wire/networks';
import type { ApiPortSpeed } from '@common/wire/ports';
import { ApiChannelWidth, ApiRadioBand, ApiRadioBandMapping, ApiTxPowerConfigLevel } from '@common/wire/radios';
import { type ApiThreatAction, ApiThreatManagementMode } from '@common/wire/security';
import type { Conversation } from './conversation';
import { type Device, modelOf, parentOf, type Port, type RadioSettings, type Stack } from './device';
import { type NamedSchedule, type Policy, trafficPolicyOn } from './policies';
import type { RadiusServer, WeeklySchedule, WiredNetwork, WirelessNetwork, WirelessNetworkSettings } from './networks';

interface WirelessConnection {
  device: Device;
  band: ApiRadioBand;
  networkId: string;
  snrInDb: number;
}

/** A device that uses the network, such as a computer, a phone or a printer. */
export interface Client {
  readonly id: string;
  readonly seed: number;
  readonly macAddress: string;
  readonly hostName: string;
  readonly system: ApiOperatingSystem;
  /** Set by the user. Empty: the client is shown by its host name. */
  name: string;
  /** The client's wired network. For a wireless client, this is the wired network behind its wireless network. */
  networkId: string;
  ipAddress: string;
  /** A second network that the client uses over the same cable. */
  readonly secondNetwork?: { networkId: string; ipAddress: string };
  /** The port that a wired client is connected to. */
  port?: Port;
  radio?: WirelessConnection;
  /** The connection before its access point went offline. The client returns to it later. */
  formerRadio?: WirelessConnection;
  /** When the client first connected. Undefined if that was before all recorded history. */
  readonly arrivedTime?: number;
  /** Average download rate over a whole day. */
  readonly averageBitsPerSecond: number;
  /** Share of the day that the client is connected, from 0 to 1. */
  readonly presence: number;
  /** Speed of the connection, if the client is slower than the port. */
  readonly speed?: ApiPortSpeed;
  /** Power that the client draws from the port. */
  readonly watts?: number;
  readonly isPhone?: boolean;
  readonly categories: readonly ApiApplicationCategory[];
  /** Services that the client shares with others, such as printing. */
  readonly services?: readonly ApiSharedServiceType[];
  isWatched: boolean;
  /** When the client was switched off; undefined if it is on. */
  switchedOffTime?: number;
  blockedTime?: number;
}

export interface DnsSettings {
  useStaticDns: boolean;
  primaryDns?: string;
  secondaryDns?: string;
}

export interface WanSettings {
  name: string;
  ipAssignmentScheme: ApiIpAssignmentScheme;
  dhcpConfig: DnsSettings;
  staticIpConfig: {
    ipAddress?: string;
    netmask: string;
    ipGateway?: string;
    primaryDns?: string;
    secondaryDns?: string;
  };
  pppoeConfig: DnsSettings & {
    pppoeUsername: string;
    pppoePassword?: string;
    pppoeServiceName: string;
    pppoeMtu: number;
  };
  vlanId?: number;
  vlanTagged: boolean;
  portNumber?: number;
}

/** A connection to the internet. */
export interface Wan {
  readonly id: string;
  readonly linkType: ApiLinkType;
  readonly priority: 1 | 2;
  /** Assigned by the provider. */
  readonly address: { ipAddress: string; netmask: string; ipGateway: string; primaryDns: string; secondaryDns: string };
  readonly speed: ApiPortSpeed;
  settings: WanSettings;
}

/** Returns the current address of a WAN: the static one if the user has entered one, otherwise the provider's. */
export function addressOf({ address, settings }: Wan): Wan['address'] {
  const { ipAssignmentScheme, staticIpConfig, dhcpConfig, pppoeConfig } = settings;
  if (ipAssignmentScheme === ApiIpAssignmentScheme.Static) return { ...address, ...staticIpConfig };
  const {
    useStaticDns,
    primaryDns = '',
    secondaryDns = '',
  } = ipAssignmentScheme === ApiIpAssignmentScheme.Pppoe ? pppoeConfig : dhcpConfig;
  return useStaticDns ? { ...address, primaryDns, secondaryDns } : address;
}

/** A test whether devices can reach an address. */
export interface ConnectivityTest {
  id: string;
  stackId?: string;
  devices: Device[];
  address: string;
  createdTime: number;
  abortedTime?: number;
}

/**
 * The clients that may use a wireless network, a port or a link aggregation. While `isEnabled` is false, all clients
 * are admitted.
 */
export interface AllowList {
  readonly id: string;
  isEnabled: boolean;
  /**
   * When the user started a search for clients. While it is set, all clients are admitted, so that the user can select
   * them.
   */
  searchTime?: number;
  readonly allowed: Set<string>;
}

/** A kind of threat for which the user has changed the default action: from blocking to allowing, or the reverse. */
export interface ThreatException {
  signatureId: string;
  updatedDate: number;
  action: ApiThreatAction;
}

/** A pair of RADIUS servers that several wireless networks can use. The networks refer to the profile by its ID. */
export interface RadiusProfile {
  id: string;
  name: string;
  primaryServer: RadiusServer;
  secondaryServer?: RadiusServer;
}

export interface AccessControlSettings {
  radiusServerPrimary: RadiusServer | null;
  radiusServerSecondary: RadiusServer | null;
  isRadiusAccountingEnabled: boolean;
  isSecondaryRadiusServerEnabled: boolean;
}

/** The page that guests see before they can use the network. */
export interface GuestPortal {
  guestPortalType: ApiGuestPortalType;
  internalAckPageSettings?: Record<string, string | number>;
  externalPageSettings?: Record<string, unknown> & {
    whitelistedDomains?: string[];
    socialLogins?: ApiSocialLogin[];
    isAuthenticationRequired?: boolean;
  };
}

const FONT = 'Helvetica';
const WELCOME_PAGE = {
  backgroundColor: '#ffffff',
  welcomeMsgText: 'Welcome',
  welcomeMsgFontSizeInPx: 32,
  welcomeMsgFontColor: '#1f2a44',
  welcomeMsgFontFamily: FONT,
  logoImageFile: '',
  termsTitle: 'Terms of use',
  termsTitleFontSizeInPx: 16,
  termsTitleFontColor: '#1f2a44',
  termsTitleFontFamily: FONT,
  termsContent: 'Please use this network with care for others.',
  termsAgreeText: 'I accept the terms of use',
  termsAgreeTextFontColor: '#1f2a44',
  termsAgreeTextFontFamily: FONT,
  acceptBtnText: 'Connect',
  acceptBtnBorderRadiusInPx: 8,
  acceptBtnBackgroundColor: '#2f6fed',
  acceptBtnFontColor: '#ffffff',
  acceptBtnFontFamily: FONT,
  redirectUrl: '',
};

const OFFICE_HOURS = { startTime: '08:00', endTime: '18:00' };

export const officeHours = (activeSchedule: ApiScheduleKind): WeeklySchedule => ({
  activeSchedule,
  schedule: { activeDays: Object.values(ApiDay).slice(0, 5), activeTimeRange: { enabled: true, ...OFFICE_HOURS } },
  weekSchedule: {
    schedulePerWeekdayMap: Object.fromEntries(
      Object.values(ApiDay).map((day, index) => [day, { enabled: index < 5, activeAllDay: false, ...OFFICE_HOURS }]),
    ) as WeeklySchedule['weekSchedule']['schedulePerWeekdayMap'],
  },
});

/** Returns the default settings of a new wireless network. */
export const defaultWirelessSettings = (wiredNetworkId: string): WirelessNetworkSettings => ({
  networkName: '',
  isEnabled: true,
  type: ApiNetworkType.Employee,
  authentication: ApiNetworkAuthentication.Psk,
  security: ApiWirelessSecurity.Wpa2,
  isSsidHidden: false,
  wiredNetworkId,
  ipAddressingMode: ApiIpAddressingMode.Network,
  isGuestPortalEnabled: false,
  isAvailableOn24GHzRadioBand: true,
  isAvailableOn5GHzRadioBand: true,
  isAvailableOn6GHzRadioBand: false,
  isLegacy80211bRatesEnabled: false,
  isHighEfficiency11axEnabled: true,
  isHighEfficiency11axOfdmaEnabled: true,
  isDynamicMulticastOptimizationEnabled: false,
  isBroadcastOnAllBoundApsOnAllBands: true,
  isAccessRestricted: false,
  isInternetAllowed: true,
  isIntraSubnetTrafficAllowed: true,
  isSpecificDestinationsAllowed: false,
  allowedDestinations: [],
  isBandwidthLimitEnabled: false,
  ...officeHours(ApiScheduleKind.None),
});

const { RegulatoryMax: maxTxPower, Type6Dbm, Type15Dbm } = ApiTxPowerConfigLevel;

/** The devices, clients and settings of one site, from which `Snapshot` derives the state at a given time. */
export class Network {
  devices: Device[] = [];
  stacks: Stack[] = [];
  /** Devices nearby that can be added to the site, including those that were removed from it. */
  foundDevices: Device[] = [];
  /** When the search for new devices started; undefined if none is running. */
  searchTime?: number;
  isOutdoorSearch = false;
  wired: WiredNetwork[] = [];
  wireless: WirelessNetwork[] = [];
  clients: Client[] = [];
  wans: Wan[] = [];
  conversation?: Conversation;
  /** If set, clients and usage have been frozen since this time: each request returns the same data. */
  frozenSince?: number;

  wanRedundancyMode = ApiWanRedundancyMode.Failover;
  threatManagementMode = ApiThreatManagementMode.Prevention;
  isSharedServicesEnabled = true;
  /**
   * For each network ID, the MAC addresses of the clients whose services, such as printing, are hidden on that network.
   */
  readonly unsharedAddresses = new Map<string, Set<string>>();
  /** MAC addresses that are blocked on all networks. */
  readonly blockedMacAddresses = new Set<string>();
  readonly allowLists = new Map<string, AllowList>();
  /** The categories that the user has blocked on each network, by network ID. */
  private readonly blockedApplications = new Map<string, Set<ApiApplicationCategory>>();
  radiusProfiles: RadiusProfile[] = [];
  isApplicationCategorizationEnabled = true;
  radioBandMapping = ApiRadioBandMapping.Type24GhzAnd5Ghz;
  radios: Record<ApiRadioBand, RadioSettings> = {
    [ApiRadioBand.Type24Ghz]: {
      channelWidth: ApiChannelWidth.Type20Mhz,
      channels: [1, 6, 11],
      minTxPower: Type6Dbm,
      maxTxPower,
    },
    [ApiRadioBand.Type5Ghz]: {
      channelWidth: ApiChannelWidth.Type80Mhz,
      channels: [36, 52, 100],
      minTxPower: Type15Dbm,
      maxTxPower,
    },
    [ApiRadioBand.Type6Ghz]: {
      channelWidth: ApiChannelWidth.Type160Mhz,
      channels: [1, 33, 65],
      minTxPower: Type15Dbm,
      maxTxPower,
    },
  };
  spanningTree = { useRstp: true, stpBaseBridgePriority: 32768 };
  powerSchedule = officeHours(ApiScheduleKind.Simple);
  nasIpSettings: { useNasIpAddress: boolean; nasIpAddress: string | null } = {
    useNasIpAddress: false,
    nasIpAddress: null,
  };
  guestPortal: GuestPortal = {
    guestPortalType: ApiGuestPortalType.InternalAck,
    internalAckPageSettings: { ...WELCOME_PAGE },
    externalPageSettings: { whitelistedDomains: [], socialLogins: [], isAuthenticationRequired: true },
  };
  policies: Policy[] = [];
  schedules: NamedSchedule[] = [];
  threatExceptions: ThreatException[] = [];
  connectivityTests: ConnectivityTest[] = [];
  /** The last cable test of each device. */
  readonly cableTests = new Map<Device, { portNumber: number; createdTime: number }>();
  accessControl: AccessControlSettings = {
    radiusServerPrimary: null,
    radiusServerSecondary: null,
    isRadiusAccountingEnabled: false,
    isSecondaryRadiusServerEnabled: false,
  };

  get management(): WiredNetwork {
    return this.wired.find(({ isManagement }) => isManagement)!;
  }

  /** VLANs of the networks and WANs. Each can be used only once. */
  get takenVlanIds(): { id: string; vlanId: number }[] {
    return [...this.wired, ...this.wans].flatMap(({ id, settings: { vlanId } }) => (vlanId ? [{ id, vlanId }] : []));
  }

  get gateway(): Device | undefined {
    return this.devices.find(({ isSiteGateway }) => isSiteGateway);
  }

  /** The device or stack that routes between the networks, if the user chose one. */
  get router(): Device | Stack | undefined {
    return this.stacks.find(({ isRouter }) => isRouter) ?? this.devices.find(({ settings }) => settings.isRouter);
  }

  /** The root bridge of the spanning tree: the switch nearest to the internet. It gets the lowest priority value. */
  get rootBridge(): Device | undefined {
    return this.bridges[0];
  }

  /** The switches, those nearest to the internet first. */
  get bridges(): Device[] {
    const depth = (device?: Device): number => (device ? 1 + depth(parentOf(device)) : 0);
    return this.devices
      .filter(device => modelOf(device).type === ApiDeviceType.Switch)
      .sort((a, b) => depth(a) - depth(b));
  }

  bridgePriorityOf(device: Device): number {
    const { stpBaseBridgePriority } = this.spanningTree;
    return device === this.rootBridge ? stpBaseBridgePriority : Math.min(61_440, stpBaseBridgePriority + 4096);
  }

  get hasAdvancedGateway(): boolean {
    return !!this.gateway && modelOf(this.gateway).type === ApiDeviceType.Gateway;
  }

  blockedApplicationsOf(networkId: string): Set<ApiApplicationCategory> {
    let blocked = this.blockedApplications.get(networkId);
    if (!blocked) this.blockedApplications.set(networkId, (blocked = new Set()));
    return blocked;
  }

  /** Whether the user or a policy blocks the category on the network. */
  isBlockedOn(networkId: string, category: ApiApplicationCategory): boolean {
    return (
      this.blockedApplicationsOf(networkId).has(category) ||
      trafficPolicyOn(this.policies, networkId, category)?.action === ApiPolicyAction.Block
    );
  }

  device = (id: string) => this.devices.find(device => device.id === id);
  stack = (id: string) => this.stacks.find(stack => stack.id === id);
  client = (id: string) => this.clients.find(client => client.id === id);
  wiredNetwork = (id?: string | null) => this.wired.find(network => network.id === id);
  wirelessNetwork = (id: string) => this.wireless.find(network => network.id === id);
  wanOn = (port: Port) =>
    port.device.isSiteGateway ? this.wans.find(({ settings }) => settings.portNumber === port.number) : undefined;
}

export const clientNameOf = (client: Client) => client.name || client.hostName;
