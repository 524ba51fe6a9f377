import { DateTime } from '@common/core/date-time';
import { ActiveAlertsBody, DashboardOverview, HealthCountersBody } from '@common/sites/dashboard-overview';
import { HealthScoreRecord } from '@common/sites/health-score';

import { EntityHealth, HealthConditionReply } from './entity-health';

interface EntityHealthStatusReply {
  counters?: HealthCountersBody;
  conditions?: HealthConditionReply[];
}

interface SiteHealthSampleReply {
  healthScore?: HealthScoreRecord;
  alerts?: ActiveAlertsBody;
  clients?: EntityHealthStatusReply;
  devices?: EntityHealthStatusReply;
  networks?: EntityHealthStatusReply;
  wans?: EntityHealthStatusReply;
  site?: EntityHealthStatusReply;
}

export interface HealthHistoryReply {
  historyDurationSeconds?: number;
  samplePeriodSeconds?: number;
  currentHealth?: SiteHealthSampleReply;
  historicalHealths?: { sampleTime?: number; health?: SiteHealthSampleReply }[];
}

/** The number of healthy and unhealthy entities of one kind, and their problems. */
export class EntityHealthStatus {
  readonly counters;
  readonly conditions;

  constructor(reply: EntityHealthStatusReply = {}) {
    this.counters = DashboardOverview.getEntityHealthCounters(reply.counters);
    this.conditions = EntityHealth.getConditions(reply.conditions);
  }
}

export class SiteHealthSample {
  readonly score;
  readonly alerts;
  readonly clients: EntityHealthStatus;
  readonly devices: EntityHealthStatus;
  readonly networks: EntityHealthStatus;
  readonly wans: EntityHealthStatus;
  readonly site: EntityHealthStatus;

  constructor(
    reply: SiteHealthSampleReply = {},
    readonly sampleTime: DateTime,
  ) {
    this.score = DashboardOverview.getHealthScore(reply.healthScore);
    this.alerts = DashboardOverview.getActiveAlerts(reply.alerts);
    this.clients = new EntityHealthStatus(reply.clients);
    this.devices = new EntityHealthStatus(reply.devices);
    this.networks = new EntityHealthStatus(reply.networks);
    this.wans = new EntityHealthStatus(reply.wans);
    this.site = new EntityHealthStatus(reply.site);
  }
}

/** The current health of a site and its history, the oldest sample first. */
export class HealthHistory {
  readonly historyDurationMs: number;
  readonly health: { current: SiteHealthSample; historical: SiteHealthSample[]; samplesPeriodMs: number };

  constructor(reply: HealthHistoryReply = {}) {
    const samplesPeriodMs = (reply.samplePeriodSeconds ?? 0) * 1000;
    const historical = (reply.historicalHealths ?? [])
      .map(({ health, sampleTime }) => new SiteHealthSample(health, new DateTime(sampleTime)))
      .sort((a, b) => a.sampleTime.compareTo(b.sampleTime));
    const current = new SiteHealthSample(
      reply.currentHealth,
      DashboardOverview.getCurrentSampleTime(historical, samplesPeriodMs),
    );
    this.historyDurationMs = (reply.historyDurationSeconds ?? 0) * 1000;
    this.health = { current, historical, samplesPeriodMs };
  }

  findSample(epochMs?: number): SiteHealthSample | undefined {
    const { current, historical } = this.health;
    return [current, ...historical].find(({ sampleTime }) => sampleTime.getEpochTimeMs() === epochMs);
  }
}
