import { EnumBase } from '@common/core/enum-base';
import { HealthIcons } from '@common/core/svg-icon-name';

/** Whether a detected device can be added. */
export class OnboardingStateEnum extends EnumBase {
  static readonly members: OnboardingStateEnum[] = [];
  static readonly READY = this.addRanked({
    id: 'ready',
    str: 'onboarding-state-enum.READY.str',
    svgIcon: HealthIcons.GOOD.small,
  });
  static readonly NOT_READY = this.addRanked({
    id: 'not-ready',
    str: 'onboarding-state-enum.NOT_READY.str',
    svgIcon: HealthIcons.POOR.small,
  });
}
