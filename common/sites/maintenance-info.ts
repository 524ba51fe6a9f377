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
  /** In seconds since the epoch, like `updateDeadline`. */
  lastUpdateTime?: number;
  newUpdateVersion?: string;
  changeLogByLocale?: Record<string, string[]>;
  partialUpdate?: boolean;
  systemStartUpUpdateAvailable?: boolean;
  /** ISO 8601, like `updateExpectedDateTime`. */
  updateScheduleDateTime?: string;
  updateExpectedDateTime?: string;
  updateDeadline?: number;
  day?: string;
  /** "HH:mm" in the time zone of the site. */
  startTime?: string;
  updateDelayInDays?: number;
  state?: string;
  updatePercentage?: number;
  totalDeviceCount?: number;
  upToDateDeviceCount?: number;
  notUpToDateOnlineDeviceCount?: number;
  notUpToDateOfflineDeviceCount?: number;
}

const DEFAULT_START_TIME = '03:00';

/**
 * The software of a site's devices: the installed version, the available update and the schedule for its installation.
 */
export class MaintenanceInfo {
  readonly id = '';
  readonly currentVersion?: string;
  readonly lastUpdateTimeInSecondsSinceEpoch?: number;
  readonly newUpdateVersion?: string;
  readonly changeLogByLocale: Record<string, string[]>;
  /** Whether only some of the devices need the update. */
  readonly partialUpdate: boolean;
  /**
   * Whether the update also replaces the start-up software of the devices. The user must then not turn off the power.
   */
  readonly systemStartUpUpdateAvailable: boolean;
  /** The date that the user has selected for the next installation. */
  readonly updateScheduleDateTime?: DateTime;
  readonly plannedInstallationDate: DateTime;
  /** Whether an installation is planned. If not, `plannedInstallationDate` is the current time. */
  readonly isInstallationPlanned: boolean;
  /** The latest date that the user can select for the installation. */
  readonly updateDeadlineInSecondsSinceEpoch?: number;
  readonly state: SiteMaintenanceStateEnum;
  readonly updatePercentage?: number;
  readonly totalDeviceCount: number;
  readonly upToDateDeviceCount: number;
  readonly notUpToDateOnlineDeviceCount: number;
  readonly notUpToDateOfflineDeviceCount: number;

  day: DayEnum;
  /** In the time zone of the site. */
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
      DateTimeFormatter.parseDateTimeString(record.startTime || DEFAULT_START_TIME) ??
      DateTimeFormatter.parseDateTimeString(DEFAULT_START_TIME)!;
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

  /**
   * The time since the last update, for example "3 days ago". Never a time in the future, even if the phone's clock is
   * slow.
   */
  get lastUpdateTimeFormatted() {
    return ifPresent(this.lastUpdateTimeInSecondsSinceEpoch, time =>
      moment(Math.min(time * 1000, ServerClock.now())).fromNow(),
    );
  }

  getChangeLog(language: string): string[] {
    return (this.changeLogByLocale[language] ?? this.changeLogByLocale['en'] ?? []).filter(Boolean);
  }

  /** Returns only the schedule for automatic installation. */
  prepareData() {
    return {
      kind: 'maintenance',
      day: this.day.getApiId(),
      startTime: DateTimeFormatter.getTimeDateIn24HourFormat(this.startTime),
      updateDelayInDays: this.delay.getValue(),
    };
  }
}

/** Reads a time without an offset in the time zone of the selected site. */
const toDateTime = (text: string) => new DateTime(moment(text).unix());
