import { AppLocale } from '@common/core/app-locale';
import { compareComparableNullsLast } from '@common/core/comparators';
import { ifPresent } from '@common/core/records';

import { DeviceStackRoleEnum } from './device-stack-role-enum';
import { DeviceReply, InventoryDevice } from './inventory-device';

export interface DeviceStackMemberReply {
  deviceId?: string;
  deviceStackRole?: string;
  device?: DeviceReply;
}

export interface DeviceStackMembersReply {
  deviceStackMembers?: DeviceStackMemberReply[];
  activeConductorId?: string;
}

export class DeviceStackMember {
  readonly id: string;
  readonly deviceId: string;
  role?: DeviceStackRoleEnum;
  device: InventoryDevice;

  constructor(reply: DeviceStackMemberReply) {
    this.id = this.deviceId = reply.deviceId ?? '';
    this.role = ifPresent(reply.deviceStackRole, role => DeviceStackRoleEnum.read(role, DeviceStackRoleEnum.MEMBER1));
    this.device = new InventoryDevice(reply.device ?? {});
  }

  prepareData() {
    return { deviceId: this.deviceId, deviceStackRole: this.role?.getApiId() };
  }
}

/** The switches of a stack, the conductor first. */
export class DeviceStackMembers {
  static readonly MEMBERS_COUNT_MAX = 4;
  private static readonly MEMBERS_COUNT_MIN = 2;

  readonly membersCountMaxNumber = DeviceStackMembers.MEMBERS_COUNT_MAX;
  readonly memberList: readonly DeviceStackMember[];
  /** The member that currently controls the stack. The backup takes over while the conductor is down. */
  readonly activeConductor: DeviceStackMember;

  constructor(private readonly reply: DeviceStackMembersReply) {
    this.memberList = (reply.deviceStackMembers ?? [])
      .filter(({ device }) => device)
      .map(member => new DeviceStackMember(member))
      .sort((a, b) => compareComparableNullsLast(a.role, b.role));
    this.activeConductor =
      this.memberList.find(({ deviceId }) => deviceId && deviceId === reply.activeConductorId) ??
      this.getMemberByRoleId(DeviceStackRoleEnum.CONDUCTOR.getId()) ??
      this.memberList[0] ??
      new DeviceStackMember({});
  }

  get membersUpCount() {
    return this.memberList.filter(({ device }) => device.statusInfo.isUp).length;
  }

  get canAddNewMember() {
    return this.memberList.length < DeviceStackMembers.MEMBERS_COUNT_MAX;
  }

  get canRemoveAnyMember() {
    return this.memberList.length > DeviceStackMembers.MEMBERS_COUNT_MIN;
  }

  get canReplaceMember() {
    return this.getReplacementAvailableMembers().length > 0;
  }

  /** For example "Core (2/3)" if two of three members are up. */
  getMembersCountText(name = '') {
    return AppLocale.inBrackets(`${this.membersUpCount}/${this.memberList.length}`, { before: name });
  }

  getOnlineMembers() {
    return this.memberList.filter(
      ({ device }) => !device.statusInfo.isOperationalStateDown && !device.statusInfo.isRestarting,
    );
  }

  getReplacementAvailableMembers() {
    return this.memberList.filter(({ device }) => !device.statusInfo.isUp && !device.statusInfo.isRestarting);
  }

  getMemberByRoleId(roleId?: string | number) {
    return this.memberList.find(({ role }) => role && role.getId() === roleId);
  }

  updateMemberDevice(device: InventoryDevice) {
    const member = this.memberList.find(({ deviceId }) => deviceId === device.id);
    if (member) member.device = device;
  }

  /**
   * Includes members without device data. If the request didn't contain them, the service would remove them from the
   * stack.
   */
  prepareData() {
    const withoutDevice = (this.reply.deviceStackMembers ?? []).filter(({ device }) => !device);
    return [
      ...this.memberList.map(member => member.prepareData()),
      ...withoutDevice.map(({ deviceId, deviceStackRole }) => ({ deviceId, deviceStackRole })),
    ];
  }
}
