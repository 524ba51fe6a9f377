import { ApiAlertSeverity, type ApiAlertType, type ApiYorbAlertType } from '@common/wire/health';

export interface Alert {
  id: string;
  type: ApiAlertType | ApiYorbAlertType;
  severity: ApiAlertSeverity;
  /** Seconds since the epoch. */
  raisedTime: number;
  clearedTime?: number;
  alertTypeProperties?: Record<string, unknown>;
}

export const nowInSeconds = () => Math.floor(Date.now() / 1000);

export const isActive = (alert: Alert) => alert.clearedTime === undefined;

export function latest(alerts: Alert[]): Alert | undefined {
  return alerts.reduce<Alert | undefined>((newest, alert) => (newest && newest.raisedTime >= alert.raisedTime ? newest : alert), undefined);
}

export function alertRecord(alert: Alert | undefined): object | undefined {
  if (!alert) return undefined;
  const now = nowInSeconds();
  return {
    ...alert,
    numberOfSecondsSinceRaised: now - alert.raisedTime,
    ...(alert.clearedTime === undefined ? {} : { numberOfSecondsSinceCleared: now - alert.clearedTime }),
  };
}

export function alertCounters(alerts: Alert[]): object {
  const count = (...severities: ApiAlertSeverity[]) => alerts.filter(alert => isActive(alert) && severities.includes(alert.severity)).length;
  return {
    activeInfoAlertsCount: count(ApiAlertSeverity.Info),
    activeMinorAlertsCount: count(ApiAlertSeverity.Minor),
    activeMajorAlertsCount: count(ApiAlertSeverity.Major, ApiAlertSeverity.Critical),
  };
}
