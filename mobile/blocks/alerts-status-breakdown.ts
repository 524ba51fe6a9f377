import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { AlertCounters } from '@common/sites/health-score';

import { StatusBreakdownItem } from './status-breakdown.component';

/**
 * Returns the number of active alerts for each severity. A bell icon comes first, so that the user recognises the
 * numbers as alerts.
 */
export function getAlertsStatusBreakdown({
  majorAlertsCount,
  minorAlertsCount,
  infoAlertsCount,
}: AlertCounters): StatusBreakdownItem[] {
  const items = [
    toItem(AlertSeverityEnum.MAJOR, majorAlertsCount, 2),
    toItem(AlertSeverityEnum.MINOR, minorAlertsCount, 1),
    toItem(AlertSeverityEnum.INFO, infoAlertsCount, 0),
  ].filter(({ count }) => count);
  return items.length ? [{ iconClass: 'qv-notification', severityValue: 3 }, ...items] : [];
}

function toItem(severity: AlertSeverityEnum, count: number, severityValue: number) {
  return { count, iconClass: severity.getIconClassWithColor(), description: severity.getStrShort(), severityValue };
}
