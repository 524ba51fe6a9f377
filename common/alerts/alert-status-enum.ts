/*
 * Defines the two states of an alert, active and cleared, each with a text key and an icon;
 * `compareAlerts` compares them first and relies on active ranking before cleared.
 */
import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface AlertStatusRecord extends EnumRecord {
  isCleared: boolean;
}

export class AlertStatusEnum extends EnumBase<AlertStatusRecord> {
  static readonly members: AlertStatusEnum[] = [];
  static readonly ACTIVE = this.addRanked({
    isCleared: false,
    str: 'alert-status-enum.ACTIVE.str',
    svgIcon: 'status_circle_alert',
  });
  static readonly CLEARED = this.addRanked({
    isCleared: true,
    str: 'alert-status-enum.CLEARED.str',
    svgIcon: 'core_checkmark',
  });

  static fromValue(isCleared: boolean) {
    return isCleared ? this.CLEARED : this.ACTIVE;
  }
}
