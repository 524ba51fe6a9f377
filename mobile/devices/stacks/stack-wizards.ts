import { Injectable } from '@angular/core';
import { DeviceStackMemberRequest } from '@common/devices/device-stack-member-request';
import { DeviceStackRoleEnum } from '@common/devices/device-stack-role-enum';
import { InventoryDevice } from '@common/devices/inventory-device';
import { sharedByPages } from '@mobile/site/shared-by-pages';

export interface StackWizard {
  devices: readonly InventoryDevice[];
  /** Whether the stack may already be complete, because the response to an earlier request was lost. */
  mayBeDone: boolean;
}

/** The switches that the user has selected for a new stack. */
@Injectable()
export class CreateStackService implements StackWizard {
  devices: readonly InventoryDevice[] = [];
  mayBeDone = false;
  /**
   * The ID of the switch with the backup role. Undefined for a stack of two switches: the server then assigns the role.
   */
  backupId?: string;

  setDevices(devices: readonly InventoryDevice[]) {
    this.devices = devices;
    this.backupId = devices.length > 1 ? devices[0].id : undefined;
  }

  getMembers(conductor: InventoryDevice) {
    const others = this.devices.map(
      ({ id, macAddress }) =>
        new DeviceStackMemberRequest(macAddress, id === this.backupId ? DeviceStackRoleEnum.BACKUP : undefined),
    );
    return [new DeviceStackMemberRequest(conductor.macAddress, DeviceStackRoleEnum.CONDUCTOR), ...others];
  }
}

/** The switches that the user has selected to join a stack. */
@Injectable()
export class AddStackDeviceService implements StackWizard {
  devices: readonly InventoryDevice[] = [];
  mayBeDone = false;
}

export const CREATE_STACK_WIZARD = sharedByPages(CreateStackService);
export const ADD_STACK_DEVICE_WIZARD = sharedByPages(AddStackDeviceService);
