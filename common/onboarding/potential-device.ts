import { DeviceBase, DeviceBaseReply } from '@common/devices/device-base';
import { DeviceCapabilities } from '@common/devices/device-capabilities';
import { DeviceTypeEnum } from '@common/devices/device-type-enum';
import { UplinkSummary, UplinkSummaryReply } from '@common/devices/uplink-summary';
import { MacAddress } from '@common/core/mac-address';

import { BleOnboardingStateEnum } from './ble-onboarding-state-enum';
import { DeviceAdditionWarningEnum } from './device-addition-warning-enum';
import type { DeviceIgnoredReasonEnum } from './device-ignored-reason-enum';
import { OnboardingStateEnum } from './onboarding-state-enum';

export interface PotentialDeviceReply extends DeviceBaseReply {
  bleRssi?: number;
  bleMajor?: number;
  bleMinor?: number;
  uptime?: number;
  gatewayOnly?: boolean;
  uplinkSummary?: UplinkSummaryReply;
  additionWarnings?: { warningEnum?: string; entityName?: string }[] | null;
}

export interface DeviceAdditionWarning {
  warningEnum: DeviceAdditionWarningEnum;
  /** Name of the entity that is affected. */
  entityName: string;
}

const SERIAL_NUMBER = new RegExp(`^[a-z0-9]{${DeviceBase.SERIAL_MAX_LENGTH}}$`);

/** A detected device that doesn't belong to a site yet. */
export class PotentialDevice extends DeviceBase {
  readonly capabilities: DeviceCapabilities;
  readonly bleRSSI: number;
  readonly bleMajor: number;
  readonly bleMinor: number;
  readonly uptime?: number;
  readonly gatewayOnly: boolean;
  readonly uplink?: UplinkSummary;
  readonly ignoredReason?: DeviceIgnoredReasonEnum;
  /** How adding the device affects the site, by kind of warning. */
  readonly additionWarningMap: ReadonlyMap<DeviceAdditionWarningEnum, DeviceAdditionWarning[]>;

  constructor(reply: PotentialDeviceReply) {
    super(reply);
    this.capabilities = new DeviceCapabilities(reply.capabilities);
    this.bleRSSI = reply.bleRssi ?? 0;
    this.bleMajor = reply.bleMajor ?? 0;
    this.bleMinor = reply.bleMinor ?? 0;
    this.uptime = reply.uptime;
    this.gatewayOnly = reply.gatewayOnly ?? false;
    this.uplink = reply.uplinkSummary?.macAddress ? new UplinkSummary(reply.uplinkSummary) : undefined;
    this.additionWarningMap = toWarningMap((this.capabilities.has.advancedGateway && reply.additionWarnings) || []);
  }

  /** Creates a device from a MAC address or serial number, which was typed, scanned or advertised over Bluetooth. */
  static fromIdentifier(
    identifier: string,
    advertisement: Pick<PotentialDeviceReply, 'bleRssi' | 'bleMajor' | 'bleMinor'> = {},
  ): PotentialDevice | undefined {
    const text = identifier.toLowerCase();
    const macAddress = MacAddress.fromString(text)?.getValue();
    if (macAddress) return new PotentialDevice({ ...advertisement, macAddress, bleMacAddress: macAddress });
    return SERIAL_NUMBER.test(text) ? new PotentialDevice({ ...advertisement, serialNumber: text }) : undefined;
  }

  get onboardingState() {
    return this.ignoredReason ? OnboardingStateEnum.NOT_READY : OnboardingStateEnum.READY;
  }

  override get hasGatewayRole() {
    return !!this.capabilities.has.gatewayOnly;
  }

  override get modelStr() {
    return this.deviceType === DeviceTypeEnum.SWITCH_STACKING ? 'device-stack.model' : super.modelStr;
  }

  /** How many devices this object represents. `PotentialDeviceStack` returns the number of switches in the stack. */
  get deviceCount() {
    return 1;
  }

  get bleTroubleshootingState() {
    return BleOnboardingStateEnum.fromBleMinorValue(this.bleMinor);
  }

  get hasBleTroubleshootingIssueDetected() {
    return this.bleTroubleshootingState !== BleOnboardingStateEnum.CONNECTED_TO_CLOUD;
  }

  prepareData() {
    return {
      bleMacAddress: this.bleMacAddress.getValue(),
      bleRssi: this.bleRSSI,
      macAddress: this.macAddress.getValue(),
      serialNumber: this.serialNumber,
    };
  }
}

/** Groups the warnings by kind. Leaves out unknown kinds. */
function toWarningMap(replies: NonNullable<PotentialDeviceReply['additionWarnings']>) {
  const map = new Map<DeviceAdditionWarningEnum, DeviceAdditionWarning[]>();
  for (const reply of replies) {
    const warningEnum = DeviceAdditionWarningEnum.fromApiId(reply?.warningEnum);
    if (warningEnum)
      map.set(warningEnum, [...(map.get(warningEnum) ?? []), { warningEnum, entityName: reply.entityName ?? '' }]);
  }
  return map;
}
