import { CompatibilitySeverityEnum } from '@common/access/compatibility-severity-enum';
import { PotentialDevice, PotentialDeviceReply } from '@common/onboarding/potential-device';

import { DeviceBase } from './device-base';
import { ReplaceCompatibilityEnum } from './replace-compatibility-enum';

interface ReplacementCandidateReply {
  device?: PotentialDeviceReply;
  deviceCompatibilities?: { deviceCompatibilityType?: string; deviceCompatibilitySeverity?: string }[];
  deviceCompatibilitySeverity?: string;
  isOnboarded?: boolean;
}

export interface ReplaceDeviceInfoReply {
  extendNetworkEnabled?: boolean;
  isExtendNetworkOutdoorMesh?: boolean;
  availableDevices?: ReplacementCandidateReply[];
}

/** A device that could replace another one. */
export class ReplacementCandidate {
  readonly device: PotentialDevice;
  readonly deviceCompatibilities: ReplaceCompatibilityEnum[];
  readonly compatibilitySeverity: CompatibilitySeverityEnum;
  readonly isOnboarded: boolean;

  constructor(reply: ReplacementCandidateReply) {
    this.device = new PotentialDevice(reply.device ?? {});
    this.deviceCompatibilities = (reply.deviceCompatibilities ?? []).map(compatibility => {
      const severity = CompatibilitySeverityEnum.fromApiId(compatibility.deviceCompatibilitySeverity);
      return ReplaceCompatibilityEnum.fromApiId(compatibility.deviceCompatibilityType, severity);
    });
    this.compatibilitySeverity = CompatibilitySeverityEnum.fromApiId(reply.deviceCompatibilitySeverity);
    this.isOnboarded = reply.isOnboarded ?? false;
  }
}

/** The devices that could replace a device. */
export class ReplaceDeviceInfo {
  readonly extendNetworkEnabled: boolean;
  readonly isExtendNetworkOutdoorMesh: boolean;
  readonly availableDevices: ReplacementCandidate[];

  constructor(reply: ReplaceDeviceInfoReply = {}) {
    this.extendNetworkEnabled = reply.extendNetworkEnabled ?? false;
    this.isExtendNetworkOutdoorMesh = reply.isExtendNetworkOutdoorMesh ?? false;
    this.availableDevices = (reply.availableDevices ?? [])
      .map(candidate => new ReplacementCandidate(candidate))
      .sort((a, b) => a.device.compareTo(b.device));
  }

  getCompatibleAvailableDevices(withOnboarded = false) {
    return this.availableDevices.filter(
      ({ compatibilitySeverity, isOnboarded }) =>
        compatibilitySeverity !== CompatibilitySeverityEnum.INCOMPATIBLE && (withOnboarded || !isOnboarded),
    );
  }

  /**
   * Whether the search for new devices ("extend network") must be enabled first: without it, the service doesn't find
   * new access points.
   */
  shouldEnableExtendNetwork(replacedDevice: DeviceBase) {
    return !this.extendNetworkEnabled && !!replacedDevice.capabilities.has.wireless;
  }
}
