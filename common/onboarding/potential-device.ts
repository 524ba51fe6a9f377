import { DeviceBase, DeviceBaseReply } from '@common/devices/device-base';
import { DeviceCapabilities } from '@common/devices/device-capabilities';
import { DeviceTypeEnum } from '@common/devices/device-type-enum';
import { UplinkSummary, UplinkSummaryReply } from '@common/devices/uplink-summary';

export interface PotentialDeviceReply extends DeviceBaseReply {
  bleRssi?: number;
  bleMajor?: number;
  bleMinor?: number;
  uptime?: number;
  gatewayOnly?: boolean;
  uplinkSummary?: UplinkSummaryReply;
}

/** A device that was found and is in no site yet. */
export class PotentialDevice extends DeviceBase {
  readonly capabilities: DeviceCapabilities;
  readonly bleRSSI: number;
  readonly bleMajor: number;
  readonly bleMinor: number;
  readonly uptime?: number;
  readonly gatewayOnly: boolean;
  readonly uplink?: UplinkSummary;

  constructor(reply: PotentialDeviceReply) {
    super(reply);
    this.capabilities = new DeviceCapabilities(reply.capabilities);
    this.bleRSSI = reply.bleRssi ?? 0;
    this.bleMajor = reply.bleMajor ?? 0;
    this.bleMinor = reply.bleMinor ?? 0;
    this.uptime = reply.uptime;
    this.gatewayOnly = reply.gatewayOnly ?? false;
    this.uplink = reply.uplinkSummary?.macAddress ? new UplinkSummary(reply.uplinkSummary) : undefined;
  }

  override get hasGatewayRole() {
    return !!this.capabilities.has.gatewayOnly;
  }

  override get modelStr() {
    return this.deviceType === DeviceTypeEnum.SWITCH_STACKING ? 'device-stack.model' : super.modelStr;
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
