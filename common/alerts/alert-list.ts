import { readEach } from '@common/core/lists';
import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { compareChain } from '@common/core/comparators';
import { DateTime } from '@common/core/date-time';

import { Alert, AlertRecord } from './alert';

/** Active alerts first, then by severity, then the newest first. */
const compareAlerts = (a: Alert, b: Alert) =>
  compareChain([
    () => a.status.compareTo(b.status),
    () => a.severity.compareTo(b.severity),
    () => DateTime.newestToOldestComparator(a.adjustedRaisedTime, b.adjustedRaisedTime),
  ]);

/** A list of alerts, sorted by `compareAlerts`. */
export class AlertList {
  /** Informs the user about a new version of the application. This alert is added to every list. */
  private static persistentAlert?: Alert;

  private alertList: Alert[] = [];
  activeAlertsTotalCount = 0;
  highestAlertSeverity?: AlertSeverityEnum;

  constructor(alerts: Alert[] = []) {
    this.setAlertList(alerts);
  }

  static setPersistentAlert(alert: Alert | undefined) {
    this.persistentAlert = alert;
  }

  setAlertList(alerts: Alert[]) {
    const { persistentAlert } = AlertList;
    if (persistentAlert && !alerts.some(({ id }) => id === persistentAlert.id)) alerts.push(persistentAlert);
    this.alertList = alerts.sort(compareAlerts);
    const active = alerts.filter(({ isActive }) => isActive);
    this.activeAlertsTotalCount = active.length;
    // `alerts` is sorted: the first active one is the most severe
    this.highestAlertSeverity = active[0]?.severity;
  }

  getSortedAlertList(): Alert[] {
    return this.alertList;
  }
}

/** The alerts of a response. Alerts of a type that this version doesn't know are omitted. */
export class AlertListRecord extends AlertList {
  constructor(body?: { elements?: AlertRecord[] }) {
    super(readEach(body?.elements, record => Alert.fromReply(record)).filter(alert => !!alert));
  }
}
