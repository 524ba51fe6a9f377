import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { HealthIcons } from '@common/core/svg-icon-name';
import { ApiSystemHealth } from '@common/wire/health';

interface SystemHealthRecord extends EnumRecord {
  color: string;
}

export class SystemHealthEnum extends EnumBase<SystemHealthRecord> {
  static readonly members: SystemHealthEnum[] = [];

  static readonly GOOD = this.addMember({
    apiId: ApiSystemHealth.Good,
    str: 'system-health-enum.GOOD.str',
    icon: 'qv-checkmark-circled',
    svgIconMap: HealthIcons.GOOD,
    color: '#46BD5B',
    colorClass: 'good',
    sortRank: 0,
  });

  static readonly GOOD_INFO = this.addMember({
    id: 'good-info',
    str: 'system-health-enum.GOOD.str',
    icon: 'qv-info-circled',
    svgIconMap: HealthIcons.GOOD,
    color: '#46BD5B',
    colorClass: 'good',
    sortRank: 1,
  });

  static readonly GOOD_UPDATING = this.addMember({
    id: 'good-updating',
    str: 'system-health-enum.GOOD_UPDATING.str',
    svgIconMap: HealthIcons.GOOD,
    color: '#767676',
    transient: true,
    sortRank: 2,
  });

  static readonly WARNING = this.addMember({
    apiId: ApiSystemHealth.Warning,
    str: 'system-health-enum.WARNING.str',
    icon: 'qv-alert',
    svgIconMap: HealthIcons.FAIR,
    color: '#FFBB52',
    colorClass: 'fair',
    sortRank: 3,
  });

  static readonly PROBLEM = this.addMember({
    apiId: ApiSystemHealth.Problem,
    str: 'system-health-enum.PROBLEM.str',
    icon: 'qv-alert',
    svgIconMap: HealthIcons.POOR,
    color: '#FF3649',
    colorClass: 'poor',
    sortRank: 4,
  });

  static override fromApiId(apiId: string | undefined, fallback?: SystemHealthEnum) {
    return (apiId && this.findByApiId(apiId)) || fallback;
  }

  getColor() {
    return this.memberItem.color;
  }
}
