import { ApiHealthSeverity } from '@common/wire/health';

import { EnumBase } from './enum-base';
import { HealthIcons } from './svg-icon-name';

/** The levels of health. `sortRank` puts the worst one first. */
export class HealthSeverityEnum extends EnumBase {
  static readonly members: HealthSeverityEnum[] = [];
  static readonly GOOD = this.addMember({
    apiId: ApiHealthSeverity.Good,
    str: 'health-severity-enum.GOOD.str',
    icon: 'qv-shape-circle',
    svgIconMap: HealthIcons.GOOD,
    colorClass: 'health-severity-good',
    sortRank: 2,
  });
  static readonly FAIR = this.addMember({
    apiId: ApiHealthSeverity.Fair,
    str: 'health-severity-enum.FAIR.str',
    icon: 'qv-shape-triangle',
    svgIconMap: HealthIcons.FAIR,
    colorClass: 'health-severity-fair',
    sortRank: 1,
  });
  static readonly POOR = this.addMember({
    apiId: ApiHealthSeverity.Poor,
    str: 'health-severity-enum.POOR.str',
    icon: 'qv-shape-rhombus',
    svgIconMap: HealthIcons.POOR,
    colorClass: 'health-severity-poor',
    sortRank: 0,
  });
  static readonly NONE = this.addMember({
    apiId: ApiHealthSeverity.None,
    str: 'health-severity-enum.NONE.str',
    icon: 'qv-shape-square',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'health-severity-unknown',
    sortRank: 3,
  });

  /** The default, because offline devices have no health value. */
  static readonly fallback = this.NONE;
}
