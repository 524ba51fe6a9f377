import { EnumBase } from '@common/core/enum-base';
import { HealthIcons } from '@common/core/svg-icon-name';
import { ApiSystemHealth } from '@common/wire/health';

export class SystemHealthEnum extends EnumBase {
  static readonly members: SystemHealthEnum[] = [];

  static readonly GOOD = this.addRanked({
    apiId: ApiSystemHealth.Good,
    str: 'system-health-enum.GOOD.str',
    icon: 'qv-checkmark-circled',
    svgIconMap: HealthIcons.GOOD,
    color: '#46BD5B',
    colorClass: 'good',
  });

  static readonly GOOD_INFO = this.addRanked({
    id: 'good-info',
    str: 'system-health-enum.GOOD.str',
    icon: 'qv-info-circled',
    svgIconMap: HealthIcons.GOOD,
    color: '#46BD5B',
    colorClass: 'good',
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
    svgIconMap: HealthIcons.FAIR,
    color: '#FFBB52',
    colorClass: 'fair',
  });

  static readonly PROBLEM = this.addRanked({
    apiId: ApiSystemHealth.Problem,
    str: 'system-health-enum.PROBLEM.str',
    icon: 'qv-alert',
    svgIconMap: HealthIcons.POOR,
    color: '#FF3649',
    colorClass: 'poor',
  });

  static override fromApiId(apiId: string | undefined, fallback?: SystemHealthEnum) {
    return (apiId && this.findByApiId(apiId)) || fallback;
  }
}
