import { ApiAlertSeverity } from '@common/wire/health';

import { EnumBase, textKeys } from './enum-base';
import { SeverityIcons } from './svg-icon-name';

/** The severities of alerts. `sortRank` puts the most severe one first. */
export class AlertSeverityEnum extends EnumBase {
  static readonly members: AlertSeverityEnum[] = [];

  static readonly INFO = this.addMember({
    apiId: ApiAlertSeverity.Info,
    ...textKeys('alert-severity-enum.INFO', 'str', 'strShort'),
    icon: 'qv-shape-hexagon',
    svgIconMap: SeverityIcons.INFO,
    colorClass: 'informational-alert',
    sortRank: 3,
  });

  static readonly MINOR = this.addMember({
    apiId: ApiAlertSeverity.Minor,
    ...textKeys('alert-severity-enum.MINOR', 'str', 'strShort'),
    icon: 'qv-shape-triangle',
    svgIconMap: SeverityIcons.MINOR,
    colorClass: 'minor-alert',
    sortRank: 2,
  });

  static readonly MAJOR = this.addMember({
    apiId: ApiAlertSeverity.Major,
    ...textKeys('alert-severity-enum.MAJOR', 'str', 'strShort'),
    icon: 'qv-shape-rhombus',
    svgIconMap: SeverityIcons.MAJOR,
    colorClass: 'major-alert',
    sortRank: 1,
  });

  static readonly CRITICAL = this.addMember({
    apiId: ApiAlertSeverity.Critical,
    ...textKeys('alert-severity-enum.CRITICAL', 'str', 'strShort'),
    icon: 'qv-critical',
    svgIconMap: SeverityIcons.CRITICAL,
    colorClass: 'critical-alert',
    sortRank: 0,
  });

  static readonly UNDEFINED = this.addMember({
    apiId: ApiAlertSeverity.None,
    ...textKeys('alert-severity-enum.UNDEFINED', 'str', 'strShort'),
    icon: 'qv-shape-square',
    svgIconMap: SeverityIcons.UNKNOWN,
    colorClass: 'unknown',
    sortRank: 4,
  });

  readonly hasColoredSvgIcon = true;

  static readonly fallback = this.UNDEFINED;

  static override fromId(id?: string) {
    return this.findById(id);
  }

  getIconClass() {
    return this.getIcon();
  }

  getTableStr() {
    return this.getStrShort();
  }
}
