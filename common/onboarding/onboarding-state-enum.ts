import { EnumBase } from '@common/core/enum-base';
import { HealthIcons } from '@common/core/svg-icon-name';

/** Whether a device that was found can be added. */
export class OnboardingStateEnum extends EnumBase {
  static readonly members: OnboardingStateEnum[] = [];
  static readonly READY = this.addMember({ id: 'ready', str: 'onboarding-state-enum.READY.str', svgIcon: HealthIcons.GOOD.small, sortRank: 0 });
  static readonly NOT_READY = this.addMember({ id: 'not-ready', str: 'onboarding-state-enum.NOT_READY.str', svgIcon: HealthIcons.POOR.small, sortRank: 1 });
}
