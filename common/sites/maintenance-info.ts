import { DateTime } from '@common/core/date-time';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { moment } from '@common/core/dates';
import { DayEnum } from '@common/core/day-enum';
import { ifPresent } from '@common/core/records';
import { ServerClock } from '@common/core/server-clock';

import { InstallationDelayEnum } from './installation-delay-enum';
import { SiteMaintenanceStateEnum } from './site-maintenance-state-enum';

export interface MaintenanceRecord {
  currentVersion?: string;
  /** Seconds since the epoch, as is the deadline. */
  lastUpdateTime?: number;
  newUpdateVersion?: string;
  changeLogByLocale?: Record<string, string[]>;
  partialUpdate?: boolean;
  systemStartUpUpdateAvailable?: boolean;
  /** ISO date-times. */
  updateScheduleDateTime?: string;
  updateExpectedDateTime?: string;
  updateDeadline?: number;
  day?: string;
  /** "HH:mm" of the site. */
  startTime?: string;
  updateDelayInDays?: number;
  state?: string;
  updatePercentage?: number;
  totalDeviceCount?: number;
  upToDateDeviceCount?: number;
  notUpToDateOnlineDeviceCount?: number;
  notUpToDateOfflineDeviceCount?: number;
}

const USUAL_START = '03:00';

/** The software of a site's devices: which they run, which waits, when it is installed. */
export class MaintenanceInfo {
  readonly id = '';
  readonly currentVersion?: string;
  readonly lastUpdateTimeInSecondsSinceEpoch?: number;
  readonly newUpdateVersion?: string;
  readonly changeLogByLocale: Record<string, string[]>;
  /** Only some of the devices need the new version. */
  readonly partialUpdate: boolean;
  /** The new version also renews how the devices start. */
  readonly systemStartUpUpdateAvailable: boolean;
  /** The date that a person chose for the next installation. */
  readonly updateScheduleDateTime?: DateTime;
  readonly plannedInstallationDate: DateTime;
  /** Whether the service has told that date. */
  readonly isInstallationPlanned: boolean;
  /** The latest instant to which the installation can be moved. */
  readonly updateDeadlineInSecondsSinceEpoch?: number;
  readonly state: SiteMaintenanceStateEnum;
  readonly updatePercentage?: number;
  readonly totalDeviceCount: number;
  readonly upToDateDeviceCount: number;
  readonly notUpToDateOnlineDeviceCount: number;
  readonly notUpToDateOfflineDeviceCount: number;

  day: DayEnum;
  /** The wall clock of the site. */
  startTime: Date;
  delay: InstallationDelayEnum;

  constructor(record: MaintenanceRecord = {}) {
    this.currentVersion = record.currentVersion;
    this.lastUpdateTimeInSecondsSinceEpoch = record.lastUpdateTime;
    this.newUpdateVersion = record.newUpdateVersion;
    this.changeLogByLocale = record.changeLogByLocale ?? {};
    this.partialUpdate = record.partialUpdate ?? false;
    this.systemStartUpUpdateAvailable = record.systemStartUpUpdateAvailable ?? false;
    this.updateScheduleDateTime = ifPresent(record.updateScheduleDateTime, toDateTime);
    const expected = ifPresent(record.updateExpectedDateTime, toDateTime);
    this.isInstallationPlanned = !!expected;
    this.plannedInstallationDate = expected ?? DateTime.nowUtc();
    this.updateDeadlineInSecondsSinceEpoch = record.updateDeadline;
    this.state = SiteMaintenanceStateEnum.fromApiId(record.state) ?? SiteMaintenanceStateEnum.NOT_IN_MAINTENANCE;
    this.updatePercentage = record.updatePercentage;
    this.totalDeviceCount = record.totalDeviceCount ?? 0;
    this.upToDateDeviceCount = record.upToDateDeviceCount ?? 0;
    this.notUpToDateOnlineDeviceCount = record.notUpToDateOnlineDeviceCount ?? 0;
    this.notUpToDateOfflineDeviceCount = record.notUpToDateOfflineDeviceCount ?? 0;
    this.day = DayEnum.fromApiId(record.day) ?? DayEnum.SUNDAY;
    this.startTime =
      DateTimeFormatter.parseDateTimeString(record.startTime || USUAL_START) ??
      DateTimeFormatter.parseDateTimeString(USUAL_START)!;
    this.delay = InstallationDelayEnum.fromValue(record.updateDelayInDays);
  }

  get isNewSoftwareAvailable() {
    return !!this.newUpdateVersion;
  }

  get hasBeenRescheduled() {
    return !!this.updateScheduleDateTime;
  }

  get isSoftwareUpdateInProgress() {
    return this.state !== SiteMaintenanceStateEnum.NOT_IN_MAINTENANCE;
  }

  /** "3 days ago"; never in the future, even if the clock is behind. */
  get lastUpdateTimeFormatted() {
    return ifPresent(this.lastUpdateTimeInSecondsSinceEpoch, time =>
      moment(Math.min(time * 1000, ServerClock.now())).fromNow(),
    );
  }

  getChangeLog(language: string): string[] {
    return (this.changeLogByLocale[language] ?? this.changeLogByLocale['en'] ?? []).filter(Boolean);
  }

  /** When software is installed by itself. */
  prepareData() {
    return {
      kind: 'maintenance',
      day: this.day.getApiId(),
      startTime: DateTimeFormatter.getTimeDateIn24HourFormat(this.startTime),
      updateDelayInDays: this.delay.getValue(),
    };
  }
}

const toDateTime = (text: string) => new DateTime(Date.parse(text) / 1000);
