import { Directive, input, OnChanges, SimpleChanges } from '@angular/core';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { PowerValue } from '@common/core/power-value';

import type { DeviceStack } from './device-stack';
import type { InventoryDevice } from './inventory-device';

const FAULTS = [AlertTypeEnum.STACK_MEMBER_POE_PSE_FAULT, AlertTypeEnum.STACK_MEMBERS_POE_PSE_FAULT];
const POWER_DENIED_ALERTS = [
  AlertTypeEnum.STACK_MEMBER_POE_PSE_PORT_DENIED,
  AlertTypeEnum.STACK_MEMBERS_POE_PSE_PORT_DENIED,
];

/** Base class of components that show the available and the consumed PoE power of a switch. */
@Directive()
export abstract class PoeSummaryBase implements OnChanges {
  readonly device = input.required<InventoryDevice>();
  readonly deviceStack = input<DeviceStack | null>();

  poeTotalIcon = '';
  poeConsumedIcon = '';
  poeTotalPower = '';
  poeConsumedPower = '';

  ngOnChanges(changes: SimpleChanges<PoeSummaryBase>) {
    const { powerConsumed, powerTotal } = this.device();
    if (!changes.device || !powerTotal || !powerConsumed) return;
    this.poeTotalIcon = this.poeConsumedIcon = 'qv-poe';
    this.poeTotalPower = powerTotal.getFormattedStr();
    this.poeConsumedPower = powerConsumed.getFormattedStr();
    if (this.hasAlert(AlertTypeEnum.POE_PSE_FAULT, FAULTS)) {
      this.poeTotalIcon = this.poeConsumedIcon = 'qv-alert poe-fault';
      this.poeTotalPower = this.poeConsumedPower = new PowerValue(0).getFormattedStr();
    } else if (this.hasAlert(AlertTypeEnum.POE_PSE_PORT_DENIED, POWER_DENIED_ALERTS))
      this.poeConsumedIcon = 'qv-alert poe-warning';
  }

  private hasAlert(ofDevice: AlertTypeEnum, ofStack: readonly AlertTypeEnum[]) {
    const { id, alerts } = this.device();
    if (alerts.some(({ type }) => type === ofDevice)) return true;
    const stackAlerts = this.deviceStack()?.alerts.filter(({ type }) => type && ofStack.includes(type)) ?? [];
    return stackAlerts.some(({ devicesData }) => devicesData.some(({ deviceId }) => deviceId === id));
  }
}
