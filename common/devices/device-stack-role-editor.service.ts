import { Injectable } from '@angular/core';

import type { DeviceStack } from './device-stack';
import { DeviceStackRoleEnum } from './device-stack-role-enum';

type RoleId = ReturnType<DeviceStackRoleEnum['getId']>;

/**
 * Holds the roles of a stack's members while the user edits them. `updateMembersRole` writes the roles to the stack.
 */
@Injectable()
export class DeviceStackRoleEditorService {
  deviceStack?: DeviceStack;
  /** The devices that can be selected for a role. */
  deviceList: { id: string; value: string }[] = [];
  deviceIdByRoleMapping = new Map<RoleId, string>();
  deviceStackRoleItems: DeviceStackRoleEnum[] = [];

  initContent(deviceStack: DeviceStack) {
    const { memberList } = deviceStack;
    this.deviceStack = deviceStack;
    this.deviceList = memberList.map(({ deviceId, device }) => ({ id: deviceId, value: device.getName() }));
    this.deviceIdByRoleMapping = new Map(
      memberList.flatMap(({ deviceId, role }) => (role ? [[role.getId(), deviceId]] : [])),
    );
    this.deviceStackRoleItems = DeviceStackRoleEnum.members
      .filter(role => this.getDeviceIdForRole(role))
      .sort((a, b) => a.compareTo(b));
  }

  getDeviceIdForRole(role: DeviceStackRoleEnum) {
    return this.deviceIdByRoleMapping.get(role.getId());
  }

  /**
   * Swaps the roles of two devices: the chosen device gets `role`, and the device that had `role` gets the previous
   * role of the chosen device.
   */
  onRoleMemberChange(deviceId: string, role: DeviceStackRoleEnum) {
    const previousDeviceId = this.getDeviceIdForRole(role);
    const previousRole = this.deviceStackRoleItems.find(item => this.getDeviceIdForRole(item) === deviceId);
    if (previousDeviceId === deviceId || !previousDeviceId || !previousRole) return;
    this.deviceIdByRoleMapping.set(role.getId(), deviceId);
    this.deviceIdByRoleMapping.set(previousRole.getId(), previousDeviceId);
  }

  verifyChanges(): boolean {
    return !!this.deviceStack?.memberList.some(
      ({ deviceId, role }) => role && this.getDeviceIdForRole(role) !== deviceId,
    );
  }

  updateMembersRole(deviceStack = this.deviceStack) {
    for (const member of deviceStack?.memberList ?? [])
      member.role =
        this.deviceStackRoleItems.find(role => this.getDeviceIdForRole(role) === member.deviceId) ?? member.role;
  }
}
