import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { DateTime } from '@common/core/date-time';
import { MacAddress } from '@common/core/mac-address';
import { readName } from '@common/core/texts';
import { DeviceStackRoleEnum } from '@common/devices/device-stack-role-enum';

export interface AlertDeviceRecord {
  deviceId?: string;
  deviceName?: string;
  deviceStackRole?: string;
  severity?: string;
  raisedTime?: number;
  uplinkDeviceMacAddress?: string;
  isUplinkDevicePartOfTheSameStack?: boolean;
}

/** A device that an alert refers to. */
export class AlertDeviceData {
  readonly deviceId?: string;
  readonly deviceName?: string;
  readonly deviceStackRole?: DeviceStackRoleEnum;
  readonly severity?: AlertSeverityEnum;
  readonly raisedTime?: DateTime;
  readonly uplinkDeviceMacAddress?: MacAddress;
  readonly isUplinkDevicePartOfTheSameStack: boolean;

  constructor(record: AlertDeviceRecord) {
    this.deviceId = record.deviceId;
    this.deviceName = readName(record.deviceName);
    this.deviceStackRole = record.deviceStackRole ? DeviceStackRoleEnum.fromApiId(record.deviceStackRole) : undefined;
    this.severity = record.severity ? AlertSeverityEnum.fromApiId(record.severity) : undefined;
    this.raisedTime = record.raisedTime === undefined ? undefined : new DateTime(record.raisedTime);
    this.uplinkDeviceMacAddress = record.uplinkDeviceMacAddress
      ? new MacAddress(record.uplinkDeviceMacAddress)
      : undefined;
    this.isUplinkDevicePartOfTheSameStack = record.isUplinkDevicePartOfTheSameStack ?? false;
  }
}
