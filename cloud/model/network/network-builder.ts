import { ApiOperatingSystem } from '@common/wire/clients';
import { ApiAlertSeverity, type ApiAlertType } from '@common/wire/health';
import {
  ApiDeviceType,
  ApiLedMode,
  ApiLinkType,
  type ApiDeviceModel,
  ApiStackRole,
  ApiStackTopology,
} from '@common/wire/devices';
import { ApiDnsServerMode, ApiIpAssignmentScheme, ApiNetworkType, ApiWiredNetworkType } from '@common/wire/networks';
import { ApiApplicationCategory } from '@common/wire/policies';
import { ApiPortSpeed } from '@common/wire/ports';
import { ApiRadioBand } from '@common/wire/radios';
import { type Alert, type AlertSubject, nowInSeconds } from '../alerts';
import type { Site } from '../sites';
import { connectDevice, freePort, connectPorts } from './cabling';
import { seededRandom, macAddressOf, pickRandom, seedOf } from './random';
import { type Device, modelOf, portOf, portsOf, type Stack, trunksOf } from './device';
import { logoOf } from './logo';
import { type Client, Network, defaultWirelessSettings, type Wan, type WanSettings } from './network';
import type { WiredNetwork, WiredNetworkSettings, WirelessNetwork, WirelessNetworkSettings } from './networks';

const HOUR = 3600;
const DAY = 24 * HOUR;
const NETMASK = '255.255.255.0';

interface ClientOptions extends Partial<
  Pick<Client, 'watts' | 'speed' | 'isPhone' | 'isWatched' | 'presence' | 'categories' | 'services' | 'secondNetwork'>
> {
  system?: ApiOperatingSystem;
  /** Average download rate over a whole day. */
  megabits?: number;
  port?: number;
  band?: ApiRadioBand;
  snr?: number;
}

const CATEGORIES = [
  ApiApplicationCategory.Web,
  ApiApplicationCategory.Streaming,
  ApiApplicationCategory.Productivity,
  ApiApplicationCategory.SocialNetwork,
  ApiApplicationCategory.InstantMessagingAndEmail,
  ApiApplicationCategory.Utilities,
  ApiApplicationCategory.NewsAndMedia,
  ApiApplicationCategory.Shopping,
  ApiApplicationCategory.Gaming,
  ApiApplicationCategory.Unknown,
];

const MACHINES = [ApiOperatingSystem.Linux, ApiOperatingSystem.Unknown];

const slug = (name: string) =>
  name
    .normalize('NFKD')
    .replace(/[^\w]+/g, '-')
    .replace(/^-+|-+$/g, '')
    .toLowerCase();

/**
 * Builds the network of a site step by step. Connects devices and clients to the next free port, unless the caller
 * specifies a port.
 */
export class NetworkBuilder {
  readonly network = new Network();
  private readonly hosts = new Map<string, number>();

  constructor(
    private readonly site: Site,
    private readonly subnet: string,
  ) {
    site.network = this.network;
    // without a site name there can't be a logo: `Nearby` builds its devices with a site that has only an ID
    if (site.name)
      Object.assign(this.network.guestPortal.internalAckPageSettings!, { logoImageFile: logoOf(site.name) });
  }

  addWiredNetwork(name: string, vlanId: number, settings: Partial<WiredNetworkSettings> = {}): WiredNetwork {
    const network: WiredNetwork = {
      id: this.idOf(name, 'lan'),
      isManagement: !this.network.wired.length,
      settings: {
        wiredNetworkName: name,
        isEnabled: true,
        type: ApiWiredNetworkType.Employee,
        vlanId,
        useDhcpScope: true,
        dhcpScope: {
          dns: {
            dnsServerAssignationMode: ApiDnsServerMode.Automatic,
            automaticPrimaryDns: '9.9.9.9',
            automaticSecondaryDns: '149.112.112.112',
          },
          domainName: null,
          network: `${this.subnet}.${vlanId}.0`,
          netmask: NETMASK,
          ipReservations: [],
        },
        shouldApplyNetworkSecurityProtections: false,
        isIgmpSnoopingEnabled: true,
        isAccessRestricted: false,
        isInternetAllowed: true,
        isIntraSubnetTrafficAllowed: true,
        isSpecificDestinationsAllowed: false,
        allowedDestinations: [],
        isIpRoutingEnabled: false,
        ipRoutingConfig: { isStatic: false },
        isGuestPortalEnabled: false,
        ...settings,
      },
    };
    this.network.wired.push(network);
    return network;
  }

  addWirelessNetwork(
    name: string,
    wired: WiredNetwork,
    settings: Partial<WirelessNetworkSettings> = {},
  ): WirelessNetwork {
    const isGuest = settings.type === ApiNetworkType.Guest;
    const network: WirelessNetwork = {
      id: this.idOf(name, 'wifi'),
      settings: {
        ...defaultWirelessSettings(wired.id),
        networkName: name,
        ...(!settings.authentication && { preSharedKey: 'demo-wifi-2027' }),
        isGuestPortalEnabled: isGuest,
        isAccessRestricted: isGuest,
        isIntraSubnetTrafficAllowed: !isGuest,
        ...settings,
      },
    };
    this.network.wireless.push(network);
    return network;
  }

  /** Adds a device below its parent. Without a parent, it becomes the site's gateway unless it is a switch. */
  addDevice(model: ApiDeviceModel, name: string, parent?: Device, parentPortNumber?: number): Device {
    const device = this.createDevice(model, name);
    if (parent) connectDevice(this.network, device, parent, parentPortNumber);
    else device.isSiteGateway = modelOf(device).type !== ApiDeviceType.Switch;
    return device;
  }

  /** Adds devices that are nearby but not part of the site yet. */
  addFoundDevices(...models: ApiDeviceModel[]): void {
    models.forEach((model, index) => {
      const device = this.createDevice(model, `Found ${index + 1}`);
      device.settings.name = '';
      this.network.foundDevices.push(device);
      this.network.devices.pop();
    });
  }

  /** Adds an access point that is connected by mesh. */
  addMeshDevice(model: ApiDeviceModel, name: string, parent: Device, snrInDb: number): Device {
    const device = this.createDevice(model, name);
    device.mesh = { parent, band: ApiRadioBand.Type5Ghz, snrInDb };
    return device;
  }

  /** Adds a stack. Each member is connected to the next; in a ring, also the last to the first. */
  addStack(
    name: string,
    parent: Device | undefined,
    members: [ApiDeviceModel, string][],
    topology = ApiStackTopology.Ring,
  ): Stack {
    const devices = members.map(([model, member]) => this.createDevice(model, member));
    const stack: Stack = {
      id: this.idOf(name),
      name,
      defaultName: `Stack ${devices[0].serialNumber}`,
      members: devices,
      desiredTopology: ApiStackTopology.Ring,
      topology,
      isJumboFrameEnabled: false,
      isRouter: false,
      trunks: trunksOf(this.network.management.id, 16),
    };
    const roles = Object.values(ApiStackRole);
    const stackingPorts = (device: Device) => device.ports.slice(modelOf(device).ports.ethernetPortsCount, -2);
    devices.forEach((device, index) => {
      device.stack = stack;
      device.stackRole = roles[index];
      if (index) device.uplink = connectPorts(stackingPorts(device)[0], stackingPorts(devices[index - 1])[1]);
    });
    if (topology === ApiStackTopology.Ring && devices.length > 2)
      connectPorts(stackingPorts(devices.at(-1)!)[1], stackingPorts(devices[0])[0]);
    if (parent) connectDevice(this.network, devices[0], parent);
    this.network.stacks.push(stack);
    return stack;
  }

  addWan(
    name: string,
    priority: 1 | 2,
    portNumber: number,
    speed: ApiPortSpeed,
    settings: Partial<WanSettings> = {},
  ): Wan {
    const seed = seedOf(this.site.id + name);
    // address ranges that are reserved for documentation
    const block = priority === 1 ? '203.0.113' : '198.51.100';
    const address = {
      ipAddress: `${block}.${10 + Math.floor(seededRandom(seed) * 200)}`,
      netmask: NETMASK,
      ipGateway: `${block}.1`,
      primaryDns: '9.9.9.9',
      secondaryDns: '149.112.112.112',
    };
    const { ipAssignmentScheme = ApiIpAssignmentScheme.Dhcp } = settings;
    const wan: Wan = {
      id: this.idOf(name, 'wan'),
      linkType: ApiLinkType.Wired,
      priority,
      address,
      speed,
      settings: {
        name,
        ipAssignmentScheme,
        dhcpConfig: { useStaticDns: false },
        staticIpConfig: ipAssignmentScheme === ApiIpAssignmentScheme.Static ? address : { netmask: NETMASK },
        pppoeConfig: {
          useStaticDns: false,
          pppoeUsername: '',
          pppoePassword: '',
          pppoeServiceName: '',
          pppoeMtu: 1492,
        },
        vlanTagged: false,
        portNumber,
        ...settings,
      },
    };
    this.network.wans.push(wan);
    return wan;
  }

  addWiredClient(
    name: string,
    device: Device,
    network: WiredNetwork,
    { port: number, ...options }: ClientOptions = {},
  ): Client {
    const port = number === undefined ? freePort(this.network, device, !!options.watts) : portOf(device, number);
    if (!port) throw new Error(`${device.id} has no free port`);
    port.settings.customMappingUntaggedWiredNetworkId = network.id;
    return this.createClient(name, network, { system: ApiOperatingSystem.Unknown, ...options }, { port });
  }

  addWirelessClient(
    name: string,
    device: Device,
    network: WirelessNetwork,
    { band = ApiRadioBand.Type5Ghz, snr = 34, ...options }: Omit<ClientOptions, 'port'> = {},
  ): Client {
    const wired = this.network.wiredNetwork(network.settings.wiredNetworkId)!;
    return this.createClient(name, wired, options, { radio: { device, band, networkId: network.id, snrInDb: snr } });
  }

  addAlert(
    type: ApiAlertType,
    severity: ApiAlertSeverity,
    hoursAgo: number,
    about?: AlertSubject,
    more: { clearedHoursAgo?: number; alertTypeProperties?: Record<string, unknown> } = {},
  ): Alert {
    const ago = (hours: number) => nowInSeconds() - Math.round(hours * HOUR);
    const { clearedHoursAgo, alertTypeProperties } = more;
    const alert: Alert = {
      id: `${this.site.id}-alert-${this.site.alerts.length + 1}`,
      type,
      severity,
      raisedTime: ago(hoursAgo),
      ...(clearedHoursAgo !== undefined && { clearedTime: ago(clearedHoursAgo) }),
      about,
      alertTypeProperties,
    };
    this.site.alerts.push(alert);
    return alert;
  }

  private idOf = (name: string, kind = '') => [this.site.id, kind, slug(name)].filter(Boolean).join('-');

  private nextAddress(network: WiredNetwork): string {
    const next = (this.hosts.get(network.id) ?? 9) + 1;
    this.hosts.set(network.id, next);
    const [first, second, third] = (
      network.settings.dhcpScope?.network ?? `${this.subnet}.${network.settings.vlanId}.0`
    )
      .split('.')
      .map(Number);
    return `${first}.${second}.${third + Math.floor(next / 250)}.${(next % 250) + 2}`;
  }

  private createDevice(model: ApiDeviceModel, name: string): Device {
    const id = this.idOf(name);
    const seed = seedOf(id);
    const management = this.network.management;
    const device: Device = {
      id,
      seed,
      model,
      macAddress: macAddressOf(seed),
      bleMacAddress: macAddressOf(seed + 1),
      serialNumber: `V${Math.floor(seededRandom(seed) * 36 ** 9)
        .toString(36)
        .toUpperCase()
        .padStart(9, '0')}`,
      ipAddress: this.nextAddress(management),
      isSiteGateway: false,
      settings: {
        name,
        isRouter: false,
        isJumboFrameEnabled: false,
        ledMode: ApiLedMode.LedOn,
        isWanLoadBalancingEnabled: false,
        useDeviceRadioBandMapping: false,
        radios: {},
        unboundNetworkIds: new Set(),
        location: '',
      },
      ports: [],
      trunks: [],
      startedTime: nowInSeconds() - DAY - Math.floor(seededRandom(seed, 2) * 40 * DAY),
    };
    device.ports = portsOf(device, management.id);
    device.trunks = trunksOf(management.id, modelOf(device).ports.trunkPortsCount);
    this.network.devices.push(device);
    return device;
  }

  private createClient(
    name: string,
    network: WiredNetwork,
    options: Omit<ClientOptions, 'port'>,
    connection: Pick<Client, 'port' | 'radio'>,
  ): Client {
    const { system = ApiOperatingSystem.IPhone, megabits = 0.4, presence = 1, isWatched = false, ...more } = options;
    const id = this.idOf(name, 'client');
    const seed = seedOf(id);
    const client: Client = {
      id,
      seed,
      macAddress: macAddressOf(seed),
      hostName: slug(name),
      system,
      name,
      networkId: network.id,
      ipAddress: this.nextAddress(network),
      averageBitsPerSecond: megabits * 1e6,
      presence,
      isWatched,
      // computers and phones use several categories of applications, machines such as cameras only one
      categories: MACHINES.includes(system)
        ? [ApiApplicationCategory.Utilities]
        : [...new Set([0, 1, 2, 3].map(step => pickRandom(CATEGORIES, seed, step)))],
      ...more,
      ...connection,
    };
    this.network.clients.push(client);
    return client;
  }
}
