import { EnumBase } from '@common/core/enum-base';

/** Whether an application category is blocked on all, some or none of the networks. */
export class ApplicationStatusEnum extends EnumBase {
  static readonly members: ApplicationStatusEnum[] = [];
  static readonly ALL_BLOCKED = this.addMember({
    id: 'allBlocked',
    str: 'application-status-enum.ALL_BLOCKED.str',
    icon: 'qv-forbidden',
    colorClass: 'poor',
  });
  static readonly SOME_BLOCKED = this.addMember({
    id: 'someBlocked',
    str: 'application-status-enum.SOME_BLOCKED.str',
    icon: 'qv-forbidden',
    colorClass: 'fair',
  });
  static readonly ALLOWED = this.addMember({ id: 'allowed', str: 'application-status-enum.ALLOWED.str' });
  static readonly UNDEFINED = this.addMember({ id: 'undefined', str: 'application-status-enum.UNDEFINED.str' });
}
