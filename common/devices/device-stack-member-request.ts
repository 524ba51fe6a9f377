import { MacAddress } from '@common/core/mac-address';

import { DeviceStackRoleEnum } from './device-stack-role-enum';

/** A switch to be added to a stack. Without a role, the service chooses one. */
export class DeviceStackMemberRequest {
  constructor(
    private readonly macAddress?: MacAddress,
    private readonly deviceStackRole?: DeviceStackRoleEnum,
  ) {}

  prepareData() {
    return {
      macAddress: this.macAddress?.getValue() ?? null,
      deviceStackRole: this.deviceStackRole?.getApiId() ?? null,
    };
  }
}
