import { EnumBase } from '@common/core/enum-base';
import { ApiPoePriority } from '@common/wire/ports';

export class PoePriorityEnum extends EnumBase {
  static readonly members: PoePriorityEnum[] = [];
  static readonly LOW = this.addMember({ apiId: ApiPoePriority.Low, str: 'poe-priority-enum.LOW.str' });
  static readonly HIGH = this.addMember({ apiId: ApiPoePriority.High, str: 'poe-priority-enum.HIGH.str' });
  static readonly CRITICAL = this.addMember({ apiId: ApiPoePriority.Critical, str: 'poe-priority-enum.CRITICAL.str' });
}
