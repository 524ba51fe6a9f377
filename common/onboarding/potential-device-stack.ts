import { readEach } from '@common/core/lists';
import { DeviceStackRoleEnum } from '@common/devices/device-stack-role-enum';
import { DeviceTypeEnum } from '@common/devices/device-type-enum';
import { ApiStackRole } from '@common/wire/devices';

import { OnboardingStateEnum } from './onboarding-state-enum';
import { PotentialDevice, PotentialDeviceReply } from './potential-device';

export interface PotentialDeviceStackReply {
  availableDeviceStackId?: string;
  devices?: PotentialDeviceReply[] | null;
}

/** A detected stack of switches. Its properties are those of its conductor, the switch that controls the stack. */
export class PotentialDeviceStack extends PotentialDevice {
  override readonly deviceType = DeviceTypeEnum.SWITCH_STACKING;
  readonly availableDeviceStackId: string;
  readonly devices: PotentialDevice[];

  constructor({ availableDeviceStackId, devices }: PotentialDeviceStackReply) {
    const conductor = devices?.find(({ deviceStackRole }) => deviceStackRole === ApiStackRole.Conductor);
    super(conductor ?? {});
    this.id = this.availableDeviceStackId = availableDeviceStackId ?? '';
    this.devices = readEach(devices, device => new PotentialDevice(device));
  }

  override get onboardingState() {
    return (
      this.devices.find(({ onboardingState }) => onboardingState !== OnboardingStateEnum.READY)?.onboardingState ??
      OnboardingStateEnum.READY
    );
  }

  override get deviceCount() {
    return this.devices.length;
  }

  get conductor() {
    return this.getMemberByRole(DeviceStackRoleEnum.CONDUCTOR);
  }

  getMemberByRole(role: DeviceStackRoleEnum) {
    return this.devices.find(({ deviceStackRole }) => deviceStackRole === role);
  }
}
