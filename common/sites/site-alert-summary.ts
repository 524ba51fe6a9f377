import { Alert, AlertRecord } from '@common/alerts/alert';

export interface SiteAlertSummaryRecord {
  updateInProgress?: boolean;
  activeAlertsCount?: number;
  latestAlert?: AlertRecord;
  latestActiveAlert?: AlertRecord;
}

export class SiteAlertSummary {
  readonly updateInProgress: boolean;
  readonly activeAlertsCount: number;
  readonly latestAlert?: Alert;
  readonly latestActiveAlert?: Alert;

  constructor(record: SiteAlertSummaryRecord = {}) {
    this.updateInProgress = record.updateInProgress ?? false;
    this.activeAlertsCount = record.activeAlertsCount ?? 0;
    this.latestAlert = Alert.fromReply(record.latestAlert);
    this.latestActiveAlert = Alert.fromReply(record.latestActiveAlert);
  }
}
