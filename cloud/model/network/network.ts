import { ApiApplicationCategory, ApiDay, ApiPolicyAction, ApiScheduleKind } from '@common/wire/policies';
import type { ApiOperatingSystem } from '@common/wire/clients';
import { ApiDeviceType, type ApiLinkType } from '@common/wire/devices';
import {
  ApiGuestPortalType,
  ApiIpAddressingMode,
  type ApiIpAssignmentScheme,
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

interface Air {
  device: Device;
  band: ApiRadioBand;
  networkId: string;
  snrInDb: number;
}

/** Something that uses the network: a computer, a phone, a printer. */
export interface Client {
  readonly id: string;
  readonly seed: number;
  readonly macAddress: string;
  readonly hostName: string;
  readonly system: ApiOperatingSystem;
  /** Given by a person; empty: the client goes by its host name. */
  name: string;
  /** The wired network that it belongs to, also through the air. */
  readonly networkId: string;
  readonly ipAddress: string;
  /** A second network that it reaches through the same cable. */
  readonly further?: { networkId: string; ipAddress: string };
  /** Where its cable ends. */
  port?: Port;
  radio?: Air;
  /** The access point that it left when that fell silent, and comes back to. */
  formerRadio?: Air;
  /** Without it, the client has always been coming. */
  readonly arrivedTime?: number;
  /** Downstream, over a whole day. */
  readonly averageBitsPerSecond: number;
  /** Share of the day that it is there. */
  readonly presence: number;
  /** Slower than the port allows. */
  readonly speed?: ApiPortSpeed;
  /** What it draws from the port. */
  readonly watts?: number;
  readonly isPhone?: boolean;
  readonly categories: readonly ApiApplicationCategory[];
  /** What it offers to others on the network. */
  readonly services?: readonly ApiSharedServiceType[];
  isWatched: boolean;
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

/** A way to the internet. */
export interface Wan {
  readonly id: string;
  readonly linkType: ApiLinkType;
  readonly priority: 1 | 2;
  /** The address that the provider gave. */
  readonly address: { ipAddress: string; netmask: string; ipGateway: string; primaryDns: string; secondaryDns: string };
  readonly speed: ApiPortSpeed;
  settings: WanSettings;
}

/** Whether devices reach an address. */
export interface ConnectivityTest {
  id: string;
  stackId?: string;
  devices: Device[];
  address: string;
  createdTime: number;
  abortedTime?: number;
}

/** Who may use a wireless network, a port or a link aggregation, once somebody wants to choose. */
export interface AllowList {
  readonly id: string;
  isEnabled: boolean;
  /** Since then newcomers are let in and listed, so that a person can pick them. */
  extendedTime?: number;
  readonly allowed: Set<string>;
}

/** A threat that the person lets through, or stops, against the rule. */
export interface ThreatException {
  signatureId: string;
  updatedDate: number;
  action: ApiThreatAction;
}

/** Servers under a name, which networks and ports refer to. */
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

/** What guests see before they may use the network. */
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

/** What a network of the air begins with. */
export const newWireless = (wiredNetworkId: string): WirelessNetworkSettings => ({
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

/** What stands at one site and how it is set up. What it does at a given time is told by `Moment`. */
export class Network {
  devices: Device[] = [];
  stacks: Stack[] = [];
  /** Devices nearby that could join the site; those taken off it are among them. */
  found: Device[] = [];
  /** Since when the site's devices look for others. */
  searchTime?: number;
  isOutdoorSearch = false;
  wired: WiredNetwork[] = [];
  wireless: WirelessNetwork[] = [];
  clients: Client[] = [];
  wans: Wan[] = [];
  /** With the configuration advisor. */
  conversation?: Conversation;
  /** From then on nobody comes or goes, and usage stays as it is. */
  stillSince?: number;

  wanRedundancyMode = ApiWanRedundancyMode.Failover;
  threatManagementMode = ApiThreatManagementMode.Prevention;
  isSharedServicesEnabled = true;
  /** Clients whose services may not be used on a network, by its identifier. */
  readonly unsharedAddresses = new Map<string, Set<string>>();
  /** Addresses that no network lets in. */
  readonly blocked = new Set<string>();
  readonly allowLists = new Map<string, AllowList>();
  /** By network. */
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
  /** The last one of each device. */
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

  /** The VLANs of the networks and WANs: each can be used only once. */
  get takenVlanIds(): { id: string; vlanId: number }[] {
    return [...this.wired, ...this.wans].flatMap(({ id, settings: { vlanId } }) => (vlanId ? [{ id, vlanId }] : []));
  }

  get gateway(): Device | undefined {
    return this.devices.find(({ isSiteGateway }) => isSiteGateway);
  }

  /** The one that routes between the networks, if a person chose it. */
  get router(): Device | Stack | undefined {
    return this.stacks.find(({ isRouter }) => isRouter) ?? this.devices.find(({ settings }) => settings.isRouter);
  }

  /** The switch on which the spanning tree stands: the one with the lowest priority, next to the way out. */
  get rootBridge(): Device | undefined {
    return this.bridges[0];
  }

  /** The switches from the way out downwards. */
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

  /** By a person, or by a policy. */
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
