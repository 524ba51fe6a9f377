import { EnumBase } from '@common/core/enum-base';
import { HealthIcons } from '@common/core/svg-icon-name';

/** Whether an invited user has activated the account. */
export class UserAccountStatusEnum extends EnumBase {
  static readonly members: UserAccountStatusEnum[] = [];
  static readonly PENDING = this.addRanked({
    id: 'pending',
    str: 'user-account-status-enum.PENDING.str',
    svgIconMap: HealthIcons.FAIR,
  });
  static readonly VERIFIED = this.addRanked({
    id: 'verified',
    str: 'user-account-status-enum.VERIFIED.str',
    svgIconMap: HealthIcons.GOOD,
  });

  static fromActivation(isActivated?: boolean) {
    return isActivated ? this.VERIFIED : this.PENDING;
  }
}
