import { DateTime } from '@common/core/date-time';
import { ifPresent } from '@common/core/records';

export interface MaintenanceRecord {
  newUpdateVersion?: string;
  partialUpdate?: boolean;
  /** ISO date-times. */
  updateScheduleDateTime?: string;
  updateExpectedDateTime?: string;
  totalDeviceCount?: number;
}

/** What is known of the software of a site's devices. */
export class MaintenanceInfo {
  readonly newUpdateVersion?: string;
  /** Only some of the devices need the new version. */
  readonly partialUpdate: boolean;
  /** The date that a person chose for the next installation. */
  readonly updateScheduleDateTime?: DateTime;
  readonly plannedInstallationDate: DateTime;
  readonly totalDeviceCount: number;

  constructor(record: MaintenanceRecord = {}) {
    this.newUpdateVersion = record.newUpdateVersion;
    this.partialUpdate = record.partialUpdate ?? false;
    this.updateScheduleDateTime = ifPresent(record.updateScheduleDateTime, toDateTime);
    this.plannedInstallationDate = ifPresent(record.updateExpectedDateTime, toDateTime) ?? DateTime.nowUtc();
    this.totalDeviceCount = record.totalDeviceCount ?? 0;
  }

  get isNewSoftwareAvailable() {
    return !!this.newUpdateVersion;
  }

  get hasBeenRescheduled() {
    return !!this.updateScheduleDateTime;
  }
}

const toDateTime = (text: string) => new DateTime(Date.parse(text) / 1000);
