import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { withDefaults } from '@common/backend/replies';
import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { compareChain, naturalCompare } from '@common/core/comparators';
import { DateTime } from '@common/core/date-time';
import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { LinkEnum } from '@common/core/link-enum';
import { PriorityEnum } from '@common/core/priority-enum';
import { PolicyTypeEnum } from '@common/policies/policy-type-enum';
import { SecurityThreatCategoryEnum } from '@common/security/security-threat-category-enum';

import {
  ApplicationsDataUsage,
  ApplicationsUsageRecord,
  DataTransferSummary,
  NetworkUsageRecord,
  NetworkUsageSample,
} from './data-transfer';
import { AlertCounters, AlertCountersRecord, HealthScore, HealthScoreRecord } from './health-score';
import { TrendEnum } from './trend-enum';

type Numbers<Key extends string> = Partial<Record<Key, number>>;

export type HealthCountersBody = Numbers<'noneCount' | 'goodCount' | 'fairCount' | 'poorCount'>;
type DeviceCountersBody = Numbers<'online' | 'offline'>;
type ClientCountersBody = HealthCountersBody & Numbers<'total' | 'average' | 'maximum'>;
type ThreatCountersBody = Numbers<'totalSecurityThreatBlocked' | 'totalSecurityThreatAllowed'>;

export interface HealthOverviewBody {
  currentScore?: HealthScoreRecord;
  scoreTrend?: string;
  samplePeriodSeconds?: number;
  historicalScore?: { sampleTime?: number; healthScore?: HealthScoreRecord }[];
}

type DeviceKind = 'accessPoints' | 'switches' | 'stacks' | 'wifiRouters' | 'gateways';
type DevicesBody = HealthCountersBody & Partial<Record<DeviceKind, DeviceCountersBody>>;

interface UsageHistoryBody {
  samplePeriodSeconds?: number;
  historicalNetworksUsage?: NetworkUsageRecord[];
}

type NetworksBody = HealthCountersBody &
  UsageHistoryBody &
  Numbers<'wirelessNetworks' | 'inactiveWirelessNetworks' | 'wiredNetworks' | 'inactiveWiredNetworks'>;

interface WanBody {
  id?: string;
  name?: string;
  status?: string;
  isUplink?: boolean;
  connectionType?: string;
  priority?: number;
  historicalHealths?: { health?: string; sampleTime?: number }[];
}

type WansBody = HealthCountersBody & UsageHistoryBody & { wansOverview?: WanBody[] };

interface ClientsBody {
  totalClient?: ClientCountersBody;
  wiredClient?: ClientCountersBody;
  wirelessClient?: ClientCountersBody;
}

interface ApplicationsBody {
  applicationsTotal?: ApplicationsUsageRecord;
  applicationsDataPending?: boolean;
}

type PolicyCounterBody = Numbers<'totalCount' | 'activeCount'> & { policyType?: string };

export type PoliciesBody = Numbers<'totalCount' | 'activeCount'> & { policiesCounters?: PolicyCounterBody[] };

interface ThreatsBody {
  totalSecurityThreatBlocked?: number;
  totalSecurityThreatPerSeverity?: (ThreatCountersBody & { severity?: string })[];
  totalSecurityThreatPerCategory?: (ThreatCountersBody & { classification?: { category?: string } })[];
}

export interface ActiveAlertsBody {
  activeAlerts?: { id?: string; entityId?: string; entityName?: string; type?: string; severity?: string }[];
  count?: AlertCountersRecord;
}

export interface DashboardBody {
  healthOverview?: HealthOverviewBody;
  alertsOverview?: AlertCountersRecord;
  devicesOverview?: DevicesBody;
  networksOverview?: NetworksBody;
  wansOverview?: WansBody;
  clientsOverview?: ClientsBody;
  applicationsOverview?: ApplicationsBody;
  policiesOverview?: PoliciesBody;
  securityThreatsOverview?: ThreatsBody;
  historyDurationSeconds?: number;
}

export class HistoricalHealthScore extends HealthScore {
  constructor(
    record: HealthScoreRecord | undefined,
    readonly sampleTime: DateTime,
  ) {
    super(record);
  }
}

/** Number of entities by health. */
export class EntityHealthCounters extends withDefaults({ noneCount: 0, goodCount: 0, fairCount: 0, poorCount: 0 }) {
  getTotalCount() {
    return this.noneCount + this.goodCount + this.fairCount + this.poorCount;
  }
}

/** Number of clients by health. Corrects inconsistent numbers, because the service updates them at different times. */
export class ClientCounters extends EntityHealthCounters {
  readonly total: number;
  readonly average: number;
  readonly maximum: number;

  constructor(body: ClientCountersBody = {}) {
    super(body);
    this.total = Math.max(body.total ?? 0, this.goodCount + this.fairCount + this.poorCount);
    this.average = body.average || this.total;
    this.maximum = Math.max(body.maximum ?? 0, this.total, this.average);
  }
}

export type HealthOverview = ReturnType<typeof DashboardOverview.getHealthOverview>;
export type WanSummary = ReturnType<typeof getWanSummary>;

/** Summary of a site for its dashboard. Missing parts of the response become empty values. */
export class DashboardOverview {
  readonly healthOverview;
  readonly alertsOverview;
  readonly devicesOverview;
  readonly networksOverview;
  /** `undefined` if the service sends no WAN data. */
  readonly wansOverview;
  readonly clientsOverview;
  readonly applicationsOverview;
  readonly policiesOverview;
  readonly threatsOverview;
  readonly historyDurationMs: number;

  constructor(body: DashboardBody = {}) {
    this.healthOverview = DashboardOverview.getHealthOverview(body.healthOverview);
    this.alertsOverview = DashboardOverview.getAlertCounters(body.alertsOverview);
    this.devicesOverview = DashboardOverview.getDevicesOverview(body.devicesOverview);
    this.networksOverview = DashboardOverview.getNetworksOverview(body.networksOverview);
    this.wansOverview = DashboardOverview.getWansOverview(body.wansOverview);
    this.clientsOverview = DashboardOverview.getClientsOverview(body.clientsOverview);
    this.applicationsOverview = DashboardOverview.getApplicationsOverview(body.applicationsOverview);
    this.policiesOverview = DashboardOverview.getPoliciesOverview(body.policiesOverview);
    this.threatsOverview = DashboardOverview.getThreatsOverview(body.securityThreatsOverview);
    this.historyDurationMs = (body.historyDurationSeconds ?? 0) * 1000;
  }

  static getHealthScore(body?: HealthScoreRecord) {
    return new HealthScore(body);
  }

  static getHealthScoreHistorical(body: HealthScoreRecord | undefined, sampleTime: DateTime) {
    return new HistoricalHealthScore(body, sampleTime);
  }

  static getHealthOverview(body: HealthOverviewBody = {}) {
    const samplesPeriodMs = (body.samplePeriodSeconds ?? 0) * 1000;
    const historical = (body.historicalScore ?? [])
      .map(({ healthScore, sampleTime }) => this.getHealthScoreHistorical(healthScore, new DateTime(sampleTime)))
      .sort(oldestFirst);
    return {
      current: this.getHealthScoreHistorical(body.currentScore, this.getCurrentSampleTime(historical, samplesPeriodMs)),
      historical,
      trend: TrendEnum.fromApiId(body.scoreTrend),
      samplesPeriodMs,
    };
  }

  /** Returns the time for the current values in a chart of the history: one period after the last sample. */
  static getCurrentSampleTime(samples: { sampleTime: DateTime }[], periodMs: number) {
    const last = samples.at(-1);
    return last ? new DateTime(last.sampleTime.getEpochTime() + periodMs / 1000) : DateTime.nowUtc();
  }

  static getAlertCounters(body?: AlertCountersRecord) {
    return new AlertCounters(body);
  }

  static getEntityHealthCounters(body?: HealthCountersBody) {
    return new EntityHealthCounters(body);
  }

  static getDevicesCounters({ online = 0, offline = 0 }: DeviceCountersBody = {}) {
    return { online, offline };
  }

  static getDevicesOverview(body: DevicesBody = {}) {
    return Object.assign(this.getEntityHealthCounters(body), {
      accessPoints: this.getDevicesCounters(body.accessPoints),
      switches: this.getDevicesCounters(body.switches),
      stacks: this.getDevicesCounters(body.stacks),
      wifiRouters: this.getDevicesCounters(body.wifiRouters),
      gateways: this.getDevicesCounters(body.gateways),
    });
  }

  static getNetworksOverview(body: NetworksBody = {}) {
    return Object.assign(this.getEntityHealthCounters(body), {
      wirelessNetworks: body.wirelessNetworks ?? 0,
      inactiveWirelessNetworks: body.inactiveWirelessNetworks ?? 0,
      wiredNetworks: body.wiredNetworks ?? 0,
      inactiveWiredNetworks: body.inactiveWiredNetworks ?? 0,
      samplePeriodSeconds: body.samplePeriodSeconds ?? 0,
      historicalNetworksUsage: this.getHistoricalNetworksUsage(body.historicalNetworksUsage),
    });
  }

  static getWansOverview(body?: WansBody) {
    return (
      body &&
      Object.assign(this.getEntityHealthCounters(body), {
        wansOverview: (body.wansOverview ?? []).map(getWanSummary).sort((a, b) => a.priority.compareTo(b.priority)),
        samplePeriodSeconds: body.samplePeriodSeconds ?? 0,
        historicalNetworksUsage: this.getHistoricalNetworksUsage(body.historicalNetworksUsage),
      })
    );
  }

  static getHistoricalNetworksUsage(samples: NetworkUsageRecord[] = []) {
    return samples.map(sample => new NetworkUsageSample(sample)).sort(oldestFirst);
  }

  static getClientsOverview(body: ClientsBody = {}) {
    return {
      totalClients: this.getClientsCounters(body.totalClient),
      wiredClients: this.getClientsCounters(body.wiredClient),
      wirelessClients: this.getClientsCounters(body.wirelessClient),
    };
  }

  static getClientsCounters(body?: ClientCountersBody) {
    return new ClientCounters(body);
  }

  static getApplicationsOverview(body: ApplicationsBody = {}) {
    return {
      applicationsDataUsage: new ApplicationsDataUsage(body.applicationsTotal),
      isDataPending: body.applicationsDataPending ?? false,
    };
  }

  static getPoliciesOverview(body: PoliciesBody = {}) {
    return {
      totalCount: body.totalCount ?? 0,
      activeCount: body.activeCount ?? 0,
      policiesCounters: this.getPoliciesCounters(body.policiesCounters),
    };
  }

  static getPoliciesCounters(counters: PolicyCounterBody[] = []) {
    return counters.flatMap(({ policyType, totalCount = 0, activeCount = 0 }) => {
      const entityType = PolicyTypeEnum.fromApiId(policyType);
      return entityType === PolicyTypeEnum.UNKNOWN ? [] : [{ entityType, totalCount, activeCount }];
    });
  }

  static getThreatsOverview(body: ThreatsBody = {}) {
    return {
      totalSecurityThreatBlocked: body.totalSecurityThreatBlocked ?? 0,
      totalSecurityThreatPerSeverity: this.getThreatsSeverityCounters(body.totalSecurityThreatPerSeverity),
      totalSecurityThreatPerCategory: this.getThreatsCategoryCounters(body.totalSecurityThreatPerCategory),
    };
  }

  static getThreatsSeverityCounters(counters: ThreatsBody['totalSecurityThreatPerSeverity'] = []) {
    return counters.map(body => ({ ...getThreatCounters(body), severity: AlertSeverityEnum.fromApiId(body.severity) }));
  }

  static getThreatsCategoryCounters(counters: ThreatsBody['totalSecurityThreatPerCategory'] = []) {
    return counters.map(body => ({
      ...getThreatCounters(body),
      category: SecurityThreatCategoryEnum.fromApiId(body.classification?.category),
    }));
  }

  /** Returns the active alerts, the most severe first. Leaves out alerts with an unknown type or severity. */
  static getActiveAlerts(body: ActiveAlertsBody = {}) {
    const activeAlerts = (body.activeAlerts ?? []).flatMap(({ id = '', entityId = '', entityName = '', ...record }) => {
      const type = record.type ? AlertTypeEnum.fromApiId(record.type) : undefined;
      const severity = AlertSeverityEnum.fromId(record.severity);
      return type && severity ? [{ id, entityId, entityName, type, severity }] : [];
    });
    activeAlerts.sort((a, b) =>
      compareChain([() => a.severity.compareTo(b.severity), () => naturalCompare(a.entityName, b.entityName)]),
    );
    return { activeAlerts, counters: this.getAlertCounters(body.count) };
  }

  static getAlertsTotalCount(counters?: AlertCounters) {
    return counters ? counters.infoAlertsCount + counters.minorAlertsCount + counters.majorAlertsCount : 0;
  }

  static getThreatsTotalCount({
    totalSecurityThreatPerSeverity,
  }: ReturnType<typeof DashboardOverview.getThreatsOverview>) {
    return totalSecurityThreatPerSeverity.reduce(
      (sum, { totalSecurityThreatBlocked, totalSecurityThreatAllowed }) =>
        sum + totalSecurityThreatBlocked + totalSecurityThreatAllowed,
      0,
    );
  }

  static getMaxTransferredDataAmount(
    { upstreamDataTransferred, downstreamDataTransferred }: DataTransferSummary,
    amount: number,
  ) {
    return Math.max(upstreamDataTransferred.getValueInBytes(), downstreamDataTransferred.getValueInBytes(), amount);
  }
}

function getWanSummary({ id = '', name = '', isUplink = false, ...body }: WanBody) {
  return {
    id,
    name,
    isUplink,
    status: EntityConnectivityStatusEnum.fromApiId(body.status),
    connectionType: LinkEnum.fromApiId(body.connectionType),
    priority: PriorityEnum.fromId(body.priority),
    historicalHealths: (body.historicalHealths ?? [])
      .map(({ health, sampleTime }) => ({
        health: HealthSeverityEnum.fromApiId(health),
        sampleTime: new DateTime(sampleTime),
      }))
      .sort(oldestFirst),
  };
}

function getThreatCounters({ totalSecurityThreatBlocked = 0, totalSecurityThreatAllowed = 0 }: ThreatCountersBody) {
  return { totalSecurityThreatBlocked, totalSecurityThreatAllowed };
}

function oldestFirst(a: { sampleTime: DateTime }, b: { sampleTime: DateTime }) {
  return a.sampleTime.compareTo(b.sampleTime);
}
