import { EnumBase } from '@common/core/enum-base';
import { ApiStackRole } from '@common/wire/devices';

export class DeviceStackRoleEnum extends EnumBase {
  static readonly members: DeviceStackRoleEnum[] = [];
  static readonly CONDUCTOR = this.addMember({ apiId: ApiStackRole.Conductor, sortRank: 0, str: 'device-stack-role-enum.CONDUCTOR.str' });
  static readonly BACKUP = this.addMember({ apiId: ApiStackRole.Backup, sortRank: 1, str: 'device-stack-role-enum.BACKUP.str' });
  static readonly MEMBER1 = this.addMember({ apiId: ApiStackRole.Member1, sortRank: 2, str: 'device-stack-role-enum.MEMBER1.str' });
  static readonly MEMBER2 = this.addMember({ apiId: ApiStackRole.Member2, sortRank: 3, str: 'device-stack-role-enum.MEMBER2.str' });
}
