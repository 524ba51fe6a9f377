/*
 * Converts an alert record from the service into a model for display. The constructor does nearly
 * all the work: it looks up type, severity and status, corrects the times, reads the affected
 * entities and finally picks the keys for title and description. These steps depend on each other,
 * so their order matters. Use `Alert.fromReply` for data from a response, since it rejects records
 * without a known type, whereas the constructor accepts them.
 */
import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { DateTime } from '@common/core/date-time';
import { Duration } from '@common/core/duration';
import { readEach } from '@common/core/lists';
import { PowerValue } from '@common/core/power-value';
import { readName } from '@common/core/texts';
import { StackRedundancyTopologyEnum } from '@common/devices/stack-redundancy-topology-enum';
import { MaintenanceInfo, MaintenanceRecord } from '@common/sites/maintenance-info';

import { AlertDeviceData, AlertDeviceRecord } from './alert-device-data';
import { AlertStatusEnum } from './alert-status-enum';
import { AlertTypeEnum } from './alert-type-enum';

/**
 * The details of all alert types in one record. Every field is optional, because which ones are
 * present depends on the type.
 */
export interface AlertProperties {
  devices?: AlertDeviceRecord[];
  clientId?: string;
  clientName?: string;
  stackId?: string;
  stackName?: string;
  isStackDown?: boolean;
  wanId?: string;
  wanName?: string;
  siteId?: string;
  siteName?: string;
  domainId?: string;
  domainName?: string;
  detectedStackRedundancyTopology?: string;
  partialUpdate?: boolean;
  newSoftwareVersion?: string;
  maintenanceInfo?: MaintenanceRecord;
  unexpectedReboot?: boolean;
  minimumInputPowerInWatts?: number;
}

export interface AlertRecord {
  id?: string;
  type?: string;
  severity?: string;
  raisedTime?: number;
  /**
   * Any number, even 0, marks the alert as cleared. Null or a missing value means that it is
   * active.
   */
  clearedTime?: number | null;
  numberOfSecondsSinceRaised?: number;
  numberOfSecondsSinceCleared?: number;
  alertTypeProperties?: AlertProperties;
}

/**
 * A problem or notice from the service. `title` and `description` are translation keys: `AlertFormatterService` creates
 * the texts.
 */
export class Alert {
  readonly id: string;
  readonly type?: AlertTypeEnum;
  readonly severity: AlertSeverityEnum;
  readonly isCleared: boolean;
  readonly status: AlertStatusEnum;
  readonly raisedTime: DateTime;
  readonly clearedTime?: DateTime;
  /** Calculated from the age of the alert, because `raisedTime` can come from a wrong clock. */
  readonly adjustedRaisedTime: DateTime;
  readonly adjustedClearedTime?: DateTime;
  readonly duration?: Duration;

  readonly devicesData: AlertDeviceData[];
  readonly clientId?: string;
  readonly clientName?: string;
  readonly stackId?: string;
  readonly stackName?: string;
  readonly isStackDown?: boolean;
  readonly wanId: string;
  readonly wanName: string;
  readonly siteId: string;
  readonly siteName: string;
  readonly domainId: string;
  readonly domainName: string;
  readonly detectedStackRedundancyTopology?: StackRedundancyTopologyEnum;
  readonly partialUpdate?: boolean;
  readonly newSoftwareVersion?: string;
  readonly maintenanceInfo?: MaintenanceInfo;
  readonly minimumInputPowerInWatts?: PowerValue;

  readonly title: string;
  readonly description: string;
  /** Further paragraphs of the description. Set by the page that displays the alert. */
  descriptionExtended: string[] = [];
  /** True while the action that the user chose for this alert is running. */
  isActionRequested = false;

  constructor(record: AlertRecord) {
    // In seconds, the unit of the ages that are subtracted from it below.
    const now = DateTime.nowUtc().getEpochTime();
    const properties = record.alertTypeProperties ?? {};
    this.id = record.id ?? '';
    // Undefined for an unknown type. A missing type is different: it finds `NEW_APP_AVAILABLE`,
    // the member without an API id.
    this.type = AlertTypeEnum.fromApiId(record.type);
    this.severity = AlertSeverityEnum.fromApiId(record.severity);
    this.isCleared = typeof record.clearedTime === 'number';
    this.status = AlertStatusEnum.fromValue(this.isCleared);
    this.raisedTime = new DateTime(record.raisedTime);
    // An alert raised 100 seconds ago gets `now - 100`, whatever `raisedTime` says. Without an age
    // it counts as raised just now.
    this.adjustedRaisedTime = new DateTime(now - (record.numberOfSecondsSinceRaised ?? 0));
    if (this.isCleared) {
      this.clearedTime = new DateTime(record.clearedTime);
      this.adjustedClearedTime = new DateTime(now - (record.numberOfSecondsSinceCleared ?? 0));
      // Both times come from the record, so a clock that is wrong by a constant amount doesn't
      // change the result: raised at 2 and cleared at 9 gives 7 seconds.
      this.duration = new Duration(this.clearedTime.getEpochTime() - this.raisedTime.getEpochTime());
    }

    this.devicesData = readEach(properties.devices, device => new AlertDeviceData(device));
    this.clientId = properties.clientId;
    this.clientName = readName(properties.clientName);
    this.stackId = properties.stackId;
    this.stackName = readName(properties.stackName);
    this.isStackDown = properties.isStackDown;
    // From here on, missing ids and names become empty strings, while a missing client or stack id
    // stays undefined.
    this.wanId = properties.wanId ?? '';
    this.wanName = readName(properties.wanName) ?? '';
    this.siteId = properties.siteId ?? '';
    this.siteName = readName(properties.siteName) ?? '';
    this.domainId = properties.domainId ?? '';
    this.domainName = readName(properties.domainName) ?? '';
    this.detectedStackRedundancyTopology = StackRedundancyTopologyEnum.fromApiId(
      properties.detectedStackRedundancyTopology,
    );
    // 0 is treated like a missing value.
    this.minimumInputPowerInWatts = properties.minimumInputPowerInWatts
      ? new PowerValue(properties.minimumInputPowerInWatts)
      : undefined;

    this.maintenanceInfo = properties.maintenanceInfo && new MaintenanceInfo(properties.maintenanceInfo);
    // While the alert is active, the maintenance data takes precedence over the properties of the
    // alert. A cleared alert keeps the version that it was raised for. `isActive` depends on
    // `isCleared`, which is already set above.
    const update = this.isActive && this.maintenanceInfo?.isNewSoftwareAvailable ? this.maintenanceInfo : undefined;
    this.partialUpdate = update ? update.partialUpdate : properties.partialUpdate;
    this.newSoftwareVersion = update ? update.newUpdateVersion : properties.newSoftwareVersion;

    // An unknown type leads to an empty title, which is displayed as empty text.
    this.title = (this.isCleared ? this.type?.getStrCleared() : this.type?.getStrActive()) ?? '';
    // Must come last, because it reads `type`, `isCleared` and `partialUpdate`.
    this.description = this.getDescriptionKey(properties.unexpectedReboot ?? false);
  }

  /** Returns undefined for a type that this version doesn't know. */
  static fromReply(record?: AlertRecord | null): Alert | undefined {
    const alert = record?.type ? new Alert(record) : undefined;
    // The type is checked again after the lookup: the record may name a type that the enum doesn't
    // have.
    return alert?.type && alert;
  }

  /**
   * Sorts by severity, the most severe first, then by time, the oldest first. The list of alerts has another order, see
   * `compareAlerts`.
   */
  static compareBySeverity(this: void, a?: Alert, b?: Alert): number {
    // Missing alerts go last. If only `a` is missing, the result is 1 - 0 = 1; if both are, it is
    // 0.
    if (!a || !b) return Number(!a) - Number(!b);
    // Time only matters for equal severity. The status of `a` alone decides which time is
    // compared, so the alerts to sort should share one status. `clearedTime` is set whenever an
    // alert is cleared, which justifies the `!`.
    return (
      a.severity.compareTo(b.severity) ||
      (a.isActive ? a.raisedTime.compareTo(b.raisedTime) : a.clearedTime!.compareTo(b.clearedTime))
    );
  }

  compareTo(other?: Alert) {
    return Alert.compareBySeverity(this, other);
  }

  get isActive() {
    return !this.isCleared;
  }

  get raisedTimeFormatted() {
    return this.raisedTime.getFormattedStrEx();
  }

  get clearedTimeFormatted() {
    return this.clearedTime?.getFormattedStrEx();
  }

  get durationFormatted() {
    return this.duration?.getFormattedStrEx(true);
  }

  /**
   * Lists the names of all devices, for example 'Lobby, Office'. Without devices the result is an
   * empty string.
   */
  get deviceNameStr() {
    return this.devicesData.map(({ deviceName }) => deviceName).join(', ');
  }

  get causes() {
    return this.type?.getCauses() ?? '';
  }

  get solutions() {
    return this.type?.getSolutions() ?? '';
  }

  /**
   * A cleared alert never has a pending action, even if its type offers one.
   */
  get hasPendingAction() {
    return this.isActive && !!this.type?.getMemberItem().hasAction;
  }

  get category() {
    return this.type?.getCategory();
  }

  getFirstDeviceId() {
    return this.devicesData[0]?.deviceId;
  }

  /**
   * The partial update texts exist for `NEW_SOFTWARE_AVAILABLE` only, so they are checked before
   * the general case. `unexpectedReboot` has an effect only on a cleared alert whose type has a
   * text for it.
   */
  private getDescriptionKey(unexpectedReboot: boolean) {
    if (!this.type) return '';
    if (this.type === AlertTypeEnum.NEW_SOFTWARE_AVAILABLE && this.partialUpdate)
      return this.isCleared ? this.type.getDescriptionPartialUpdateCleared() : this.type.getDescriptionPartialUpdate();
    return this.isCleared ? this.type.getDescriptionCleared(unexpectedReboot) : this.type.getDescriptionActive();
  }
}
