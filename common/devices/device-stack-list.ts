import { readEach } from '@common/core/lists';

import { DeviceStack, DeviceStackReply } from './device-stack';

/** The stacks of the site. */
export class DeviceStackList {
  readonly deviceStackList: readonly DeviceStack[];

  constructor(body?: { elements?: DeviceStackReply[] }) {
    this.deviceStackList = readEach(body?.elements, stack => new DeviceStack(stack));
  }

  findStack(stackId?: string) {
    return this.deviceStackList.find(({ id }) => id === stackId);
  }

  findStackByDeviceId(deviceId?: string) {
    return this.deviceStackList.find(({ memberList }) => memberList.some(member => member.deviceId === deviceId));
  }

  findStackByAlertId(alertId: string) {
    return this.deviceStackList.find(({ alerts }) => alerts.some(({ id }) => id === alertId));
  }

  getStackName(stackId?: string) {
    return this.findStack(stackId)?.name;
  }
}
