import { ApiAlertSeverity, ApiAlertType, ApiHealthCondition, ApiHealthSeverity } from '@common/wire/health';
import type { Alert } from '../alerts';
import { type Device, nameOf, type Port, type Stack, stackNameOf } from './device';
import { type Client, clientNameOf, type Network, type Wan } from './network';
import type { WiredNetwork, WirelessNetwork } from './networks';

export interface Condition {
  condition: ApiHealthCondition;
  conditionSeverity: ApiAlertSeverity;
  id: string;
  name: string;
  stackId?: string;
  alertId?: string;
}

export type Group = 'clients' | 'devices' | 'networks' | 'wans' | 'site';
type Entity = Device | Stack | Client | WiredNetwork | WirelessNetwork | Wan;

const { Good, Fair, Poor, None } = ApiHealthSeverity;

/** The health condition that an alert causes, and its severity. */
const CONDITIONS: Partial<Record<Alert['type'], [ApiHealthCondition, ApiAlertSeverity]>> = {
  [ApiAlertType.DeviceDown]: [ApiHealthCondition.Offline, ApiAlertSeverity.Major],
  [ApiAlertType.StackMemberDown]: [ApiHealthCondition.StackMemberOffline, ApiAlertSeverity.Major],
  [ApiAlertType.StackMembersDown]: [ApiHealthCondition.StackMemberOffline, ApiAlertSeverity.Major],
  [ApiAlertType.StackDown]: [ApiHealthCondition.StackOffline, ApiAlertSeverity.Major],
  [ApiAlertType.PoePseFault]: [ApiHealthCondition.SwitchPortPoeFault, ApiAlertSeverity.Major],
  [ApiAlertType.StackMemberPoePseFault]: [ApiHealthCondition.SwitchPortPoeFault, ApiAlertSeverity.Major],
  [ApiAlertType.StackMembersPoePseFault]: [ApiHealthCondition.SwitchPortPoeFault, ApiAlertSeverity.Major],
  [ApiAlertType.PoePsePortDenied]: [ApiHealthCondition.SwitchPortPoeDenied, ApiAlertSeverity.Minor],
  [ApiAlertType.StackMemberPoePsePortDenied]: [ApiHealthCondition.SwitchPortPoeDenied, ApiAlertSeverity.Minor],
  [ApiAlertType.StackMembersPoePsePortDenied]: [ApiHealthCondition.SwitchPortPoeDenied, ApiAlertSeverity.Minor],
  [ApiAlertType.DeviceUnderpowered]: [ApiHealthCondition.SubOptimalThroughput, ApiAlertSeverity.Minor],
  [ApiAlertType.DeviceNotUpdated]: [ApiHealthCondition.DeviceNotRunningRightFirmwareVersion, ApiAlertSeverity.Minor],
  [ApiAlertType.StackMemberNotUpdated]: [
    ApiHealthCondition.DeviceNotRunningRightFirmwareVersion,
    ApiAlertSeverity.Minor,
  ],
  [ApiAlertType.StackMembersNotUpdated]: [
    ApiHealthCondition.DeviceNotRunningRightFirmwareVersion,
    ApiAlertSeverity.Minor,
  ],
  [ApiAlertType.StackMiswired]: [ApiHealthCondition.UplinkFault, ApiAlertSeverity.Minor],
  [ApiAlertType.WatchlistEntityDown]: [ApiHealthCondition.WatchClientOffline, ApiAlertSeverity.Major],
  [ApiAlertType.WanDown]: [ApiHealthCondition.WanOffline, ApiAlertSeverity.Major],
  [ApiAlertType.VpnConnectionDown]: [ApiHealthCondition.VpnConnectionOffline, ApiAlertSeverity.Major],
  [ApiAlertType.DomainDown]: [ApiHealthCondition.DomainOffline, ApiAlertSeverity.Major],
};

const SEVERITY: Record<ApiAlertSeverity, ApiHealthSeverity> = {
  [ApiAlertSeverity.Critical]: Poor,
  [ApiAlertSeverity.Major]: Poor,
  [ApiAlertSeverity.Minor]: Fair,
  [ApiAlertSeverity.Info]: Good,
  [ApiAlertSeverity.None]: Good,
};

const RANK = [Poor, Fair, Good, None];
export const worst = (healths: ApiHealthSeverity[]) => RANK.find(health => healths.includes(health)) ?? Good;

export function countsOf(healths: ApiHealthSeverity[]) {
  const count = (severity: ApiHealthSeverity) => healths.filter(health => health === severity).length;
  return { noneCount: count(None), goodCount: count(Good), fairCount: count(Fair), poorCount: count(Poor) };
}

/** How much each group of entities counts in the health score of the site. The weights add up to 100. */
const WEIGHT: Record<Group, number> = { devices: 40, clients: 25, networks: 15, wans: 20, site: 0 };
/** The score of an entity by its health, from 0 to 1. */
const SCORE: Partial<Record<ApiHealthSeverity, number>> = { [Good]: 1, [Fair]: 0.55, [Poor]: 0.05 };

/**
 * Points that each major problem of a device, of a WAN or of the site subtracts from the score, however large the site
 * is.
 */
const FAILURE_COST = 4;

const POOR_SIGNAL = 12;
const FAIR_SIGNAL = 20;

/** The state that health is derived from. `Snapshot` implements it. */
interface Observation {
  readonly site: { id: string; name: string };
  readonly network: Network;
  readonly alerts: Alert[];
  readonly isSiteOnline: boolean;
  isUp(device: Device): boolean;
  isWanUp(wan: Wan): boolean;
  isLinkUp(port: Port): boolean;
  isConnected(client: Client): boolean;
  clientsOf(device: Device): Client[];
  clientsOn(port: Port): Client[];
}

/** The health of a site at a given time: the conditions of its entities and the score. */
export class Health {
  readonly conditions: Record<Group, Condition[]> = { clients: [], devices: [], networks: [], wans: [], site: [] };
  private readonly byEntity = new Map<string, Condition[]>();

  constructor(private readonly snapshot: Observation) {
    for (const alert of snapshot.alerts) this.addAlert(alert);
    const { devices, clients, wireless } = snapshot.network;
    const { SwitchPortFlapping, PoorClientsHealth } = ApiHealthCondition;
    for (const client of clients)
      if (client.radio && snapshot.isConnected(client)) this.addSignalCondition(client, client.radio.snrInDb);
    for (const device of devices) {
      if (device.ports.some(({ detection }) => detection === 'flapping'))
        this.addToDevice(device, SwitchPortFlapping, ApiAlertSeverity.Minor);
      if (this.hasPoorClients(snapshot.clientsOf(device)))
        this.addToDevice(device, PoorClientsHealth, ApiAlertSeverity.Minor);
    }
    for (const { id, settings } of wireless) {
      if (this.hasPoorClients(clients.filter(client => client.radio?.networkId === id && snapshot.isConnected(client))))
        this.add('networks', id, settings.networkName, PoorClientsHealth, ApiAlertSeverity.Minor);
    }
  }

  conditionsOf = ({ id }: Entity) => this.byEntity.get(id) ?? [];

  /** Returns the health of an entity. A stack is as healthy as its worst member. */
  readonly of = (entity: Entity): ApiHealthSeverity => {
    const conditions = this.conditionsOf(entity);
    const isOff = 'settings' in entity && 'isEnabled' in entity.settings && !entity.settings.isEnabled;
    const isInactive =
      isOff ||
      !this.snapshot.isSiteOnline ||
      ('ports' in entity && !this.snapshot.isUp(entity)) ||
      ('linkType' in entity && !this.snapshot.isWanUp(entity));
    if (isInactive && !conditions.length) return None;
    const ownHealth = worst(conditions.map(({ conditionSeverity }) => SEVERITY[conditionSeverity]));
    return 'members' in entity ? worst([ownHealth, ...entity.members.map(this.of)]) : ownHealth;
  };

  /** Returns the health of the device or the clients behind a port. */
  ofPort(port: Port): ApiHealthSeverity {
    if (!this.snapshot.isLinkUp(port)) return None;
    if (port.peer) return port === port.device.uplink ? Good : this.of(port.peer.device);
    return worst(this.snapshot.clientsOn(port).map(this.of));
  }

  countersOf(group: Exclude<Group, 'site'>, isIncluded: (entity: Entity) => boolean = () => true) {
    return countsOf(this.members(group).filter(isIncluded).map(this.of));
  }

  get score(): { score?: number; scoreSeverity: ApiHealthSeverity; conditionsCount: number } {
    const conditionsCount = Object.values(this.conditions).flat().length;
    if (!this.snapshot.isSiteOnline) return { scoreSeverity: None, conditionsCount };
    let [points, maximum] = [0, 0];
    for (const group of ['clients', 'devices', 'networks', 'wans'] as const) {
      const healths = this.members(group)
        .map(this.of)
        // leave out entities with the health `None`, such as disabled networks
        .filter(health => health in SCORE);
      if (!healths.length) continue;
      maximum += WEIGHT[group];
      points += (WEIGHT[group] * healths.reduce((all, health) => all + SCORE[health]!, 0)) / healths.length;
    }
    const { devices, wans, site } = this.conditions;
    const failures = [...devices, ...wans, ...site].filter(
      ({ conditionSeverity }) => conditionSeverity === ApiAlertSeverity.Major,
    ).length;
    const score = Math.max(5, Math.round(maximum ? (100 * points) / maximum : 100) - FAILURE_COST * failures);
    return { score, scoreSeverity: score >= 80 ? Good : score >= 50 ? Fair : Poor, conditionsCount };
  }

  /**
   * Returns the entities of a group that the score and the counters include. A stack counts as one device. Disconnected
   * clients are left out, unless they have a health condition.
   */
  private members(group: Exclude<Group, 'site'>): Entity[] {
    const { devices, stacks, clients, wired, wireless, wans } = this.snapshot.network;
    if (group === 'devices') return [...stacks, ...devices.filter(({ stack }) => !stack)];
    if (group === 'clients')
      return clients.filter(client => this.snapshot.isConnected(client) || this.conditionsOf(client).length);
    return group === 'networks' ? [...wired, ...wireless] : wans;
  }

  private addAlert({ id: alertId, type, about = {} }: Alert): void {
    const consequence = CONDITIONS[type];
    if (!consequence) return;
    const [condition, severity] = consequence;
    const { devices, stack, client, wan } = about;
    if (client) this.add('clients', client.id, clientNameOf(client), condition, severity, { alertId });
    else if (wan) this.add('wans', wan.id, wan.settings.name, condition, severity, { alertId });
    else if (devices?.length) for (const device of devices) this.addToDevice(device, condition, severity, alertId);
    else if (stack)
      this.add('devices', stack.id, stackNameOf(stack), condition, severity, { alertId, stackId: stack.id });
    else
      this.add(
        'site',
        about.site?.id ?? this.snapshot.site.id,
        about.site?.name ?? this.snapshot.site.name,
        condition,
        severity,
        { alertId },
      );
  }

  private addSignalCondition(client: Client, snr: number): void {
    if (snr < FAIR_SIGNAL)
      this.add(
        'clients',
        client.id,
        clientNameOf(client),
        ApiHealthCondition.SubOptimalThroughput,
        snr < POOR_SIGNAL ? ApiAlertSeverity.Major : ApiAlertSeverity.Minor,
      );
  }

  private addToDevice(
    device: Device,
    condition: ApiHealthCondition,
    severity: ApiAlertSeverity,
    alertId?: string,
  ): void {
    this.add('devices', device.id, nameOf(device), condition, severity, { alertId, stackId: device.stack?.id });
  }

  private add(
    group: Group,
    id: string,
    name: string,
    condition: ApiHealthCondition,
    conditionSeverity: ApiAlertSeverity,
    more: { alertId?: string; stackId?: string } = {},
  ): void {
    const record = { condition, conditionSeverity, id, name, ...more };
    this.conditions[group].push(record);
    const records = this.byEntity.get(id);
    if (records) records.push(record);
    else this.byEntity.set(id, [record]);
  }

  private hasPoorClients(clients: Client[]): boolean {
    return clients.length >= 3 && clients.filter(client => this.of(client) === Poor).length * 4 > clients.length;
  }
}
