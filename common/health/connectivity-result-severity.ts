import { HealthSeverityEnum } from '@common/core/health-severity-enum';

/** A connection is rated as fair from `LATENCY_MEDIUM_MS`, and as poor from `LATENCY_HIGH_MS`. */
export enum LatencyThresholds {
  LATENCY_MEDIUM_MS = 150,
  LATENCY_HIGH_MS = 400,
}

export enum ConnectivityResultSeverityEnum {
  GOOD = 'GOOD',
  FAIR = 'FAIR',
  POOR = 'POOR',
  UNKNOWN = 'UNKNOWN',
}

interface ResultSeverity {
  severityEnum: ConnectivityResultSeverityEnum;
  severityClass: string;
  healthSeverity: HealthSeverityEnum;
}

export const testResultSeverities: Readonly<Record<ConnectivityResultSeverityEnum, ResultSeverity>> = {
  GOOD: {
    severityEnum: ConnectivityResultSeverityEnum.GOOD,
    severityClass: 'connectivity-result-good',
    healthSeverity: HealthSeverityEnum.GOOD,
  },
  FAIR: {
    severityEnum: ConnectivityResultSeverityEnum.FAIR,
    severityClass: 'connectivity-result-fair',
    healthSeverity: HealthSeverityEnum.FAIR,
  },
  POOR: {
    severityEnum: ConnectivityResultSeverityEnum.POOR,
    severityClass: 'connectivity-result-poor',
    healthSeverity: HealthSeverityEnum.POOR,
  },
  UNKNOWN: {
    severityEnum: ConnectivityResultSeverityEnum.UNKNOWN,
    severityClass: 'connectivity-result-unknown',
    healthSeverity: HealthSeverityEnum.NONE,
  },
};
