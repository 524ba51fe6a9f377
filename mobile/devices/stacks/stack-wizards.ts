import { Injectable } from '@angular/core';
import { DeviceStackMemberRequest } from '@common/devices/device-stack-member-request';
import { DeviceStackRoleEnum } from '@common/devices/device-stack-role-enum';
import { InventoryDevice } from '@common/devices/inventory-device';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** The switches that are to join the one from which a new stack is made. */
@Injectable()
export class CreateStackService {
  devices: readonly InventoryDevice[] = [];
  /** With a single other switch the service chooses. */
  backupId?: string;

  setDevices(devices: readonly InventoryDevice[]) {
    this.devices = devices;
    this.backupId = devices.length > 1 ? devices[0].id : undefined;
  }

  getMembers(conductor: InventoryDevice) {
    const others = this.devices.map(({ id, macAddress }) => new DeviceStackMemberRequest(macAddress, id === this.backupId ? DeviceStackRoleEnum.BACKUP : undefined));
    return [new DeviceStackMemberRequest(conductor.macAddress, DeviceStackRoleEnum.CONDUCTOR), ...others];
  }
}

/** The switches that are to join a stack. */
@Injectable()
export class AddStackDeviceService {
  devices: readonly InventoryDevice[] = [];
}

export const CREATE_STACK_WIZARD = sharedByPages(CreateStackService);
export const ADD_STACK_DEVICE_WIZARD = sharedByPages(AddStackDeviceService);
