import { EnumBase } from '@common/core/enum-base';
import { ApiStackRole } from '@common/wire/devices';

export class DeviceStackRoleEnum extends EnumBase {
  static readonly members: DeviceStackRoleEnum[] = [];
  static readonly CONDUCTOR = this.addRanked({
    apiId: ApiStackRole.Conductor,
    str: 'device-stack-role-enum.CONDUCTOR.str',
  });
  static readonly BACKUP = this.addRanked({ apiId: ApiStackRole.Backup, str: 'device-stack-role-enum.BACKUP.str' });
  static readonly MEMBER1 = this.addRanked({ apiId: ApiStackRole.Member1, str: 'device-stack-role-enum.MEMBER1.str' });
  static readonly MEMBER2 = this.addRanked({ apiId: ApiStackRole.Member2, str: 'device-stack-role-enum.MEMBER2.str' });
}
