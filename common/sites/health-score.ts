import { HealthSeverityEnum } from '@common/core/health-severity-enum';

export interface HealthScoreRecord {
  score?: number;
  scoreSeverity?: string;
  conditionsCount?: number;
}

export class HealthScore {
  /** The score from 0 to 100, or `undefined` if the service can't calculate it. */
  readonly scorePct?: number;
  readonly scoreSeverity: HealthSeverityEnum;
  readonly conditionsCount: number;

  constructor(record?: HealthScoreRecord) {
    this.scoreSeverity = HealthSeverityEnum.fromApiId(record?.scoreSeverity);
    this.scorePct = this.scoreSeverity === HealthSeverityEnum.NONE ? undefined : (record?.score ?? undefined);
    this.conditionsCount = record?.conditionsCount ?? 0;
  }

  getScoreStr() {
    return this.scorePct === undefined ? '-' : `${this.scorePct}%`;
  }
}

export interface AlertCountersRecord {
  activeInfoAlertsCount?: number;
  activeMinorAlertsCount?: number;
  activeMajorAlertsCount?: number;
}

/** Number of active alerts by severity. */
export class AlertCounters {
  readonly infoAlertsCount: number;
  readonly minorAlertsCount: number;
  readonly majorAlertsCount: number;

  constructor(record?: AlertCountersRecord) {
    this.infoAlertsCount = record?.activeInfoAlertsCount ?? 0;
    this.minorAlertsCount = record?.activeMinorAlertsCount ?? 0;
    this.majorAlertsCount = record?.activeMajorAlertsCount ?? 0;
  }
}
