import { DeviceIgnoredReasonEnum } from './device-ignored-reason-enum';
import { PotentialDevice, PotentialDeviceReply } from './potential-device';

/** A detected device that can't be added. */
export class IgnoredPotentialDevice extends PotentialDevice {
  override readonly ignoredReason: DeviceIgnoredReasonEnum;

  constructor(reply: PotentialDeviceReply, reason: DeviceIgnoredReasonEnum) {
    super(reply);
    const isRouter =
      reason === DeviceIgnoredReasonEnum.MULTIPLE_GATEWAY_DETECTED && !this.capabilities.has.advancedGateway;
    this.ignoredReason = isRouter ? DeviceIgnoredReasonEnum.MULTIPLE_WIFI_ROUTER_DETECTED : reason;
  }

  /**
   * Returns an array for `flatMap`: the device, or nothing if the service hasn't found the device or gives no known
   * reason.
   */
  static from(reply?: PotentialDeviceReply | null, reason?: string) {
    const ignoredReason = DeviceIgnoredReasonEnum.fromApiId(reason);
    return reply && ignoredReason !== DeviceIgnoredReasonEnum.DEVICE_NOT_FOUND
      ? [new IgnoredPotentialDevice(reply, ignoredReason)]
      : [];
  }
}
