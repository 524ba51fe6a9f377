import { MacAddress } from '@common/core/mac-address';

import { DeviceStackRoleEnum } from './device-stack-role-enum';

/** A switch that is to be added to a stack. If no role is given, the service chooses the role. */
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
