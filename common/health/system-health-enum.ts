import { EnumBase } from '@common/core/enum-base';
import { HealthIcons, HealthStyles } from '@common/core/svg-icon-name';
import { ApiSystemHealth } from '@common/wire/health';

export class SystemHealthEnum extends EnumBase {
  static readonly members: SystemHealthEnum[] = [];
  static readonly GOOD = this.addRanked({
    apiId: ApiSystemHealth.Good,
    str: 'system-health-enum.GOOD.str',
    icon: 'qv-checkmark-circled',
    ...HealthStyles.GOOD,
  });
  static readonly GOOD_INFO = this.addRanked({
    id: 'good-info',
    str: 'system-health-enum.GOOD.str',
    icon: 'qv-info-circled',
    ...HealthStyles.GOOD,
  });
  static readonly GOOD_UPDATING = this.addRanked({
    id: 'good-updating',
    str: 'system-health-enum.GOOD_UPDATING.str',
    svgIconMap: HealthIcons.GOOD,
    color: '#767676',
    transient: true,
  });
  static readonly WARNING = this.addRanked({
    apiId: ApiSystemHealth.Warning,
    str: 'system-health-enum.WARNING.str',
    icon: 'qv-alert',
    ...HealthStyles.FAIR,
  });
  static readonly PROBLEM = this.addRanked({
    apiId: ApiSystemHealth.Problem,
    str: 'system-health-enum.PROBLEM.str',
    icon: 'qv-alert',
    ...HealthStyles.POOR,
  });

  static override fromApiId(apiId: string | undefined, fallback?: SystemHealthEnum) {
    return (apiId && this.findByApiId(apiId)) || fallback;
  }
}
