import { EnumBase } from '@common/core/enum-base';

export class NotificationMediumTypeEnum extends EnumBase {
  static readonly members: NotificationMediumTypeEnum[] = [];
  static readonly MOBILE = this.addMember({ id: 'mobile', str: 'notification-medium-type-enum.MOBILE.str' });
  static readonly EMAIL = this.addMember({ id: 'email', str: 'notification-medium-type-enum.EMAIL.str' });
}
