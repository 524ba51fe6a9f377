import { ApiConnectivityStatus, ApiAlertType } from '@common/wire/health';
import { ApiOperationalState, ApiPowerSource } from '@common/wire/devices';
import { ApiWanRedundancyMode } from '@common/wire/networks';
import { ApiPortSpeed } from '@common/wire/ports';
import { ApiRadioBand, ApiRadioBandMapping } from '@common/wire/radios';
import { ApiSiteMaintenanceState } from '@common/wire/sites';
import { type Alert, nowInSeconds } from '../alerts';
import { progressOf } from '../maintenance';
import type { Site } from '../sites';
import { isAdmitted } from './allow-lists';
import { seededRandom, smoothRandom } from './random';
import { type Device, linkSettingsOf, modelOf, parentOf, type Port, type Stack } from './device';
import { isActivated } from './effective-policies';
import { Health } from './health';
import type { Client, Network, Wan } from './network';
import { selectedBandsOf } from './networks';
import { isScheduleOn, minuteOfWeek } from './schedule';

/** Traffic to and from clients, in bits per second or in bytes. */
export interface Flow {
  down: number;
  up: number;
}

type Measure = (client: Client) => Flow;

const NO_TRAFFIC: Flow = { down: 0, up: 0 };
export const sum = (flows: Flow[]): Flow =>
  flows.reduce((all, flow) => ({ down: all.down + flow.down, up: all.up + flow.up }), NO_TRAFFIC);

const RESTART_SECONDS = 20;
const SYNCHRONIZING_SECONDS = 5;
const POWER_CYCLE_SECONDS = 10;
const LOCATOR_SECONDS = 1800;
const BLOCKING_SECONDS = 15;
const REMOVAL_SECONDS = 10;

/** Length of a measurement period of usage and health. Periods start on the hour and half hour. */
export const PERIOD_SECONDS = 1800;
export const HISTORY_SECONDS = 86_400;
const PERIODS = HISTORY_SECONDS / PERIOD_SECONDS;

/** Usage by hour of the day, relative to the average. */
const ACTIVITY = [
  0.3, 0.2, 0.2, 0.2, 0.2, 0.3, 0.6, 1, 1.4, 1.6, 1.6, 1.5, 1.3, 1.4, 1.6, 1.6, 1.5, 1.4, 1.3, 1.4, 1.4, 1.2, 0.8, 0.5,
];

/** The types of alerts that take their devices offline. */
export const OFFLINE = [
  ApiAlertType.DeviceDown,
  ApiAlertType.StackMemberDown,
  ApiAlertType.StackMembersDown,
  ApiAlertType.StackDown,
  ApiAlertType.SiteDown,
];

const UPDATING: Partial<Record<ApiSiteMaintenanceState, ApiOperationalState>> = {
  [ApiSiteMaintenanceState.StartedMaintenance]: ApiOperationalState.Downloading,
  [ApiSiteMaintenanceState.DownloadingInstalling]: ApiOperationalState.Updating,
  [ApiSiteMaintenanceState.Rebooting]: ApiOperationalState.Rebooting,
  [ApiSiteMaintenanceState.Completing]: ApiOperationalState.Synchronizing,
};

const SPEEDS: Partial<Record<ApiPortSpeed, number>> = {
  [ApiPortSpeed.Mbps10]: 10,
  [ApiPortSpeed.Mbps100]: 100,
  [ApiPortSpeed.Mbps1000]: 1000,
  [ApiPortSpeed.Mbps2500]: 2500,
  [ApiPortSpeed.Mbps5000]: 5000,
  [ApiPortSpeed.Gbps10]: 10_000,
};
const megabits = (speed: ApiPortSpeed) => SPEEDS[speed] ?? 0;

const POWER_CLASSES = [3.84, 6.49, 12.95, 25.5, 40, 51, 62, 71.3];

/**
 * The state of a site's network at a given time: what is online, which clients are connected, how much traffic there
 * is. Everything is derived from the network's settings and the alerts, so all responses agree. For example, while an
 * alert about an offline device is active, that device is offline in every response.
 */
export class Snapshot {
  readonly network: Network;
  /** The alerts that are active at the time of the snapshot. */
  readonly alerts: Alert[];
  readonly isSiteOnline: boolean;
  private readonly offlineSince = new Map<Device, number>();
  private readonly updateState?: ApiOperationalState;
  private readonly connected = new Map<Client, boolean>();
  private readonly activity: number[] = [];
  private readonly flows = new Map<Measure, Map<Device, Flow>>();
  private cache: {
    health?: Health;
    clients?: Map<Device, Client[]>;
    children?: Map<Device, Device[]>;
    isPowerScheduleOn?: boolean;
  } = {};

  /**
   * The time for which usage, signal strength and presence are calculated. It stands still while the network is frozen.
   */
  readonly activityTime: number;

  constructor(
    readonly site: Site,
    readonly time = nowInSeconds(),
  ) {
    this.network = site.network;
    this.activityTime = Math.min(time, this.network.frozenSince ?? time);
    this.alerts = site.alerts.filter(
      ({ raisedTime, clearedTime }) => raisedTime <= time && (clearedTime === undefined || clearedTime > time),
    );
    this.isSiteOnline =
      time >= (site.createdTime ?? 0) && !this.alerts.some(({ type }) => type === ApiAlertType.SiteDown);
    for (const { type, about, raisedTime } of this.alerts) {
      if (!OFFLINE.includes(type as ApiAlertType)) continue;
      const devices =
        type === ApiAlertType.SiteDown ? this.network.devices : (about?.devices ?? about?.stack?.members ?? []);
      for (const device of devices)
        this.offlineSince.set(device, Math.min(raisedTime, this.offlineSince.get(device) ?? raisedTime));
    }
    const { startedTime, scheduledTime, windowTime } = site.maintenance;
    if ((startedTime ?? scheduledTime ?? windowTime ?? Infinity) <= time)
      this.updateState = UPDATING[progressOf(site, time).state];
  }

  get health(): Health {
    return (this.cache.health ??= new Health(this));
  }

  /** The number of the current measurement period, counted from the epoch. */
  get period(): number {
    return Math.floor(this.activityTime / PERIOD_SECONDS);
  }

  hasAlert(device: Device, ...types: ApiAlertType[]): boolean {
    return this.alerts.some(
      ({ type, about }) => types.includes(type as ApiAlertType) && about?.devices?.includes(device),
    );
  }

  // Devices

  stateOf(device: Device): ApiOperationalState {
    const { Down, Deleting, Rebooting, Synchronizing, Active } = ApiOperationalState;
    if (device.removedTime !== undefined) return Deleting;
    if (!this.isUp(device)) return Down;
    const running = this.time - device.startedTime;
    if (running >= 0 && running < RESTART_SECONDS) return Rebooting;
    if (running >= 0 && running < RESTART_SECONDS + SYNCHRONIZING_SECONDS) return Synchronizing;
    return this.updateState ?? Active;
  }

  statusOf = (device: Device) => (this.isUp(device) ? ApiConnectivityStatus.Up : ApiConnectivityStatus.Down);
  isUp = (device: Device) => !this.offlineSince.has(device) && !this.isWithoutPower(device);
  /** Whether the device carries traffic. */
  isRunning = (device: Device) =>
    ![ApiOperationalState.Down, ApiOperationalState.Rebooting, ApiOperationalState.Deleting].includes(
      this.stateOf(device),
    );
  uptimeOf = (device: Device) => Math.max(0, this.time - device.startedTime - RESTART_SECONDS);
  offlineSecondsOf = (device: Device) => this.time - (this.offlineSince.get(device) ?? this.time);
  isResetComplete = (device: Device) =>
    device.removedTime !== undefined && this.time - device.removedTime >= REMOVAL_SECONDS;
  isLocatorOn = (device: Device) =>
    device.locatorTime !== undefined && this.time - device.locatorTime < LOCATOR_SECONDS && this.isRunning(device);
  isStackUp = (stack: Stack) => stack.members.some(this.isUp);

  /** A device that is offline during an update installs it as soon as it is online again. */
  isUpToDate(device: Device): boolean {
    const { DeviceNotUpdated, StackMemberNotUpdated, StackMembersNotUpdated } = ApiAlertType;
    const hasMissedUpdate = (this.offlineSince.get(device) ?? Infinity) <= this.site.maintenance.lastUpdateTime;
    return !hasMissedUpdate && !this.hasAlert(device, DeviceNotUpdated, StackMemberNotUpdated, StackMembersNotUpdated);
  }

  /** Whether the device gets too little power, so that its radios are off. */
  isUnderpowered = (device: Device) => this.hasAlert(device, ApiAlertType.DeviceUnderpowered);

  powerSourceOf(device: Device): ApiPowerSource {
    return device.uplink?.peer?.hasPoe && modelOf(device).wifi ? ApiPowerSource.Poe : ApiPowerSource.AcDc;
  }

  private isWithoutPower(device: Device): boolean {
    const supply = device.uplink?.peer;
    return (
      !!supply?.settings.usePoeSchedule &&
      this.powerSourceOf(device) === ApiPowerSource.Poe &&
      this.isScheduledOff(supply)
    );
  }

  childrenOf(device: Device): Device[] {
    this.cache.children ??= groupBy(this.network.devices, parentOf);
    return this.cache.children.get(device) ?? [];
  }

  /** Returns the clients of a device, whether or not they are connected. */
  private allClientsOf(device: Device): Client[] {
    this.cache.clients ??= groupBy(this.network.clients, deviceOf);
    return this.cache.clients.get(device) ?? [];
  }

  clientsOf = (device: Device) => this.allClientsOf(device).filter(this.isConnected);

  /**
   * Returns the radio bands that a device uses. With three bands but two radios, a setting selects two of the bands.
   */
  readonly bandsOf = (device: Device): ApiRadioBand[] => {
    const { wifi } = modelOf(device);
    if (!wifi) return [];
    if (wifi.bands.length <= wifi.radios) return [...wifi.bands];
    const { useDeviceRadioBandMapping, radioBandMapping } = device.settings;
    const mapping = (useDeviceRadioBandMapping && radioBandMapping) || this.network.radioBandMapping;
    return mapping === ApiRadioBandMapping.Type24GhzAnd6Ghz
      ? [ApiRadioBand.Type24Ghz, ApiRadioBand.Type6Ghz]
      : mapping === ApiRadioBandMapping.Type5GhzAnd6Ghz
        ? [ApiRadioBand.Type5Ghz, ApiRadioBand.Type6Ghz]
        : [ApiRadioBand.Type24Ghz, ApiRadioBand.Type5Ghz];
  };

  // Ports

  isScheduledOff(port: Port): boolean {
    if (!port.settings.usePoeSchedule || !isPoeScheduleAllowed(port)) return false;
    return !(this.cache.isPowerScheduleOn ??= isScheduleOn(this.network.powerSchedule, this.time, this.site.timezone));
  }

  isPowerCycling = (port: Port) =>
    port.powerCycledTime !== undefined && this.time - port.powerCycledTime < POWER_CYCLE_SECONDS;
  isFaulty = (port: Port) =>
    this.hasPortAlert(
      port,
      ApiAlertType.PoePseFault,
      ApiAlertType.StackMemberPoePseFault,
      ApiAlertType.StackMembersPoePseFault,
    );
  isDenied = (port: Port) =>
    this.hasPortAlert(
      port,
      ApiAlertType.PoePsePortDenied,
      ApiAlertType.StackMemberPoePsePortDenied,
      ApiAlertType.StackMembersPoePsePortDenied,
    );

  private hasPortAlert(port: Port, ...types: ApiAlertType[]): boolean {
    return this.alerts.some(({ type, about }) => types.includes(type as ApiAlertType) && about?.ports?.includes(port));
  }

  private isPortActive(port: Port): boolean {
    return (
      !linkSettingsOf(port).userDeactivated &&
      !port.detection &&
      !this.isScheduledOff(port) &&
      this.isRunning(port.device)
    );
  }

  readonly isLinkUp = (port: Port): boolean => {
    if (!this.isPortActive(port)) return false;
    const wan = this.network.wanOn(port);
    if (wan) return this.isWanUp(wan);
    if (port.peer) return this.isPowerCycling(port) || this.isPortActive(port.peer);
    return this.pluggedInto(port).length > 0;
  };

  clientsOn = (port: Port) => this.clientsOf(port.device).filter(client => client.port === port);
  /** Returns the clients that have a link to the port, including those that the network blocks. */
  private pluggedInto = (port: Port) =>
    this.allClientsOf(port.device).filter(client => client.port === port && this.isSwitchedOn(client));

  speedOf(port: Port): ApiPortSpeed {
    const speeds = [
      port.speed,
      this.network.wanOn(port)?.speed,
      port.peer?.speed,
      port.peer ? undefined : this.pluggedInto(port)[0]?.speed,
    ];
    return speeds.filter(speed => speed !== undefined).sort((a, b) => megabits(a) - megabits(b))[0];
  }

  /**
   * Returns the power that a port provides and the power that the connected device requests (the maximum of its power
   * class), in milliwatts. Returns undefined if the port provides no power.
   */
  powerOf(port: Port): { provided: number; requested: number; powerClass: number } | undefined {
    const isBlocked = this.isFaulty(port) || this.isDenied(port) || this.isPowerCycling(port);
    if (!port.hasPoe || isBlocked || !this.isPortActive(port)) return undefined;
    const watts = this.powerDemandOf(port);
    if (!watts) return undefined;
    const powerClass = POWER_CLASSES.findIndex(maximum => watts <= maximum) + 1;
    return {
      provided: Math.round(
        watts * 1000 * (0.85 + 0.15 * smoothRandom(port.device.seed + port.number, this.activityTime, 60)),
      ),
      requested: POWER_CLASSES[powerClass - 1] * 1000,
      powerClass,
    };
  }

  /** Returns the power in watts that the device or clients behind the port need, even if they get none. */
  powerDemandOf(port: Port): number {
    const poweredDevice = port.peer?.device;
    if (poweredDevice && port.peer === poweredDevice.uplink && this.powerSourceOf(poweredDevice) === ApiPowerSource.Poe)
      return this.offlineSince.has(poweredDevice) ? 0 : wattsOf(poweredDevice);
    return this.allClientsOf(port.device).reduce(
      (all, client) => all + ((client.port === port && client.watts) || 0),
      0,
    );
  }

  // Clients

  readonly isConnected = (client: Client): boolean => {
    let isConnected = this.connected.get(client);
    if (isConnected === undefined)
      this.connected.set(client, (isConnected = this.isSwitchedOn(client) && this.canConnect(client)));
    return isConnected;
  };

  isBeingBlocked = (client: Client) =>
    client.blockedTime !== undefined && this.time - client.blockedTime < BLOCKING_SECONDS;

  /** Whether the client is on the premises and has power. The network may still block it. */
  private isSwitchedOn(client: Client): boolean {
    const { port, watts } = client;
    return (
      this.isPresent(client, this.period) &&
      (client.switchedOffTime ?? Infinity) > this.time &&
      !this.alerts.some(({ about }) => about?.client === client) &&
      !(port && watts && (this.isFaulty(port) || this.isDenied(port)))
    );
  }

  private canConnect(client: Client): boolean {
    if (client.blockedTime !== undefined && client.blockedTime <= this.time && !this.isBeingBlocked(client))
      return false;
    if (!isAdmitted(this.network, client)) return false;
    const { port, radio } = client;
    if (port) {
      const networkId = linkSettingsOf(port).customMappingUntaggedWiredNetworkId;
      return !!networkId && this.isNetworkActive(networkId) && this.isPortActive(port);
    }
    return !!radio && this.isRunning(radio.device) && this.isBroadcast(radio.device, radio.networkId, radio.band);
  }

  /** Whether the client is on the premises in a period. Watched clients always are. */
  private isPresent(client: Client, period: number): boolean {
    if (
      client.arrivedTime !== undefined &&
      client.arrivedTime > (period === this.period ? this.time : period * PERIOD_SECONDS)
    )
      return false;
    return client.isWatched || client.presence >= 1 || seededRandom(client.seed, period) < client.presence;
  }

  /** Returns for how many seconds the client has been connected, or disconnected. */
  stateSecondsOf(client: Client): number {
    const isConnected = this.isConnected(client);
    if (client.arrivedTime !== undefined && isConnected)
      return Math.min(this.time - client.arrivedTime, this.uptimeOf(deviceOf(client)));
    const offTime = client.switchedOffTime ?? this.alerts.find(({ about }) => about?.client === client)?.raisedTime;
    if (offTime !== undefined) return this.time - offTime;
    const device = deviceOf(client);
    if (isConnected && client.presence >= 1)
      return Math.min(this.uptimeOf(device), 600 + Math.floor(seededRandom(client.seed, 5) * 500_000));
    // if the client is on the premises, it lost its connection when its device or port went down
    if (!isConnected && this.isPresent(client, this.period)) {
      const isRestarting = !this.uptimeOf(device);
      const lostTime =
        this.offlineSince.get(device) ?? (isRestarting ? device.startedTime : client.port?.deactivatedTime);
      if (lostTime !== undefined) return this.time - lostTime;
    }
    let period = this.period;
    while (period > this.period - PERIODS && this.isPresent(client, period - 1) === isConnected) period--;
    return Math.min(this.time - period * PERIOD_SECONDS, isConnected ? this.uptimeOf(device) : Infinity);
  }

  isBroadcast(device: Device, networkId: string, band: ApiRadioBand): boolean {
    const network = this.network.wirelessNetwork(networkId);
    return (
      !!network &&
      !this.isUnderpowered(device) &&
      this.isNetworkActive(network.id) &&
      selectedBandsOf(network).includes(band) &&
      !device.settings.unboundNetworkIds.has(networkId) &&
      device.settings.radios[band]?.isBroadcastingOfNetworksEnabled !== false &&
      this.bandsOf(device).includes(band)
    );
  }

  /** Whether the network is enabled, and neither its schedule nor a policy switches it off. */
  readonly isNetworkActive = (networkId: string): boolean => {
    const wireless = this.network.wirelessNetwork(networkId);
    if (!wireless) return !!this.network.wiredNetwork(networkId)?.settings.isEnabled;
    return (
      wireless.settings.isEnabled &&
      isScheduleOn(wireless.settings, this.time, this.site.timezone) &&
      isActivated(this.network, networkId, this.time, this.site.timezone)
    );
  };

  snrOf = (client: Client) =>
    Math.round((client.radio?.snrInDb ?? 0) + 4 * smoothRandom(client.seed, this.activityTime, 300) - 2);

  /** Returns the current throughput in bits per second. */
  readonly rateOf = (client: Client): Flow => {
    if (!this.isConnected(client)) return NO_TRAFFIC;
    const down = Math.round(
      client.averageBitsPerSecond * this.activityIn(this.period) * 2 * smoothRandom(client.seed, this.activityTime, 20),
    );
    return { down, up: Math.round(down * upstreamShare(client)) };
  };

  /** Returns the traffic of one measurement period, in bytes. */
  volumeIn(client: Client, period: number): Flow {
    const isOffline = (this.offlineSince.get(deviceOf(client)) ?? Infinity) <= period * PERIOD_SECONDS;
    if (isOffline || !this.isPresent(client, period)) return NO_TRAFFIC;
    const down = Math.round(
      (client.averageBitsPerSecond / 8) *
        PERIOD_SECONDS *
        this.activityIn(period) *
        (0.5 + seededRandom(client.seed, period)),
    );
    return { down, up: Math.round(down * upstreamShare(client)) };
  }

  /** Returns the traffic of the last 24 hours, in bytes. */
  readonly volumeOf = (client: Client): Flow => {
    let [down, up] = [0, 0];
    for (const period of this.periods) {
      const flow = this.volumeIn(client, period);
      down += flow.down;
      up += flow.up;
    }
    return { down, up };
  };

  /** The complete measurement periods of the last 24 hours, oldest first. */
  get periods(): number[] {
    return Array.from({ length: PERIODS }, (_, index) => this.period - PERIODS + index);
  }

  private activityIn(period: number): number {
    return (this.activity[period % (PERIODS + 1)] ??=
      ACTIVITY[Math.floor((minuteOfWeek(period * PERIOD_SECONDS, this.site.timezone) % 1440) / 60)]);
  }

  /** Returns the traffic through a port. `measure` is `rateOf` or `volumeOf`. */
  flowThrough(port: Port, measure: Measure): Flow {
    const { device, peer } = port;
    const wan = this.network.wanOn(port);
    if (wan) return scale(this.flowBelow(device, measure), this.trafficShareOf(wan));
    if (port === device.uplink) return this.flowBelow(device, measure);
    if (peer) return peer === peer.device.uplink ? this.flowBelow(peer.device, measure) : NO_TRAFFIC;
    return sum(
      this.allClientsOf(device)
        .filter(client => client.port === port)
        .map(measure),
    );
  }

  flowBelow(device: Device, measure: Measure): Flow {
    let flowByDevice = this.flows.get(measure);
    if (!flowByDevice) this.flows.set(measure, (flowByDevice = new Map()));
    let flow = flowByDevice.get(device);
    if (!flow)
      flowByDevice.set(
        device,
        (flow = sum([
          ...this.allClientsOf(device).map(measure),
          ...this.childrenOf(device).map(child => this.flowBelow(child, measure)),
        ])),
      );
    return flow;
  }

  // WANs

  readonly isWanUp = (wan: Wan): boolean => {
    const { gateway } = this.network;
    return (
      !!gateway &&
      this.isRunning(gateway) &&
      !this.alerts.some(({ type, about }) => type === ApiAlertType.WanDown && about?.wan === wan)
    );
  };

  /** Returns the share of the site's traffic that uses this WAN, from 0 to 1. */
  trafficShareOf(wan: Wan): number {
    const up = this.network.wans.filter(this.isWanUp).sort((a, b) => a.priority - b.priority);
    if (!up.includes(wan)) return 0;
    if (this.network.wanRedundancyMode === ApiWanRedundancyMode.Failover) return wan === up[0] ? 1 : 0;
    return 1 / up.length;
  }
}

/** The PoE schedule can't switch off the uplink or ports of a link aggregation. */
export const isPoeScheduleAllowed = (port: Port) =>
  port.hasPoe && port !== port.device.uplink && port.trunkNumber === undefined;

const histories = new WeakMap<Network, Map<number, Snapshot>>();

/**
 * Returns the state at the start of each complete period of the last 24 hours, oldest first. The states are cached, so
 * that later changes to the network don't alter the history.
 */
export function historyOf({ site, network, periods }: Snapshot): Snapshot[] {
  const cached = histories.get(network);
  const past = new Map(
    periods.map(period => [period, cached?.get(period) ?? new Snapshot(site, period * PERIOD_SECONDS)]),
  );
  histories.set(network, past);
  return [...past.values()];
}

const scale = ({ down, up }: Flow, part: number): Flow => ({
  down: Math.round(down * part),
  up: Math.round(up * part),
});

export const deviceOf = ({ port, radio }: Client) => port?.device ?? radio!.device;

const upstreamShare = ({ seed }: Client) => 0.05 + 0.2 * seededRandom(seed, -7);

/** Returns the power that an access point draws, in watts. */
function wattsOf(device: Device): number {
  const { wifi, ports } = modelOf(device);
  return wifi ? 4 + 2.5 * wifi.bands.length + (ports.ethernetPortsCount > 1 ? 2 : 0) : 0;
}

function groupBy<K, V>(values: V[], keyOf: (value: V) => K | undefined): Map<K, V[]> {
  const groups = new Map<K, V[]>();
  for (const value of values) {
    const key = keyOf(value);
    if (key === undefined) continue;
    const group = groups.get(key);
    if (group) group.push(value);
    else groups.set(key, [value]);
  }
  return groups;
}
