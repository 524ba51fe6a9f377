import { EnumBase } from '@common/core/enum-base';
import { HealthIcons, SeverityIcons } from '@common/core/svg-icon-name';

export class HealthAlertLevelEnum extends EnumBase {
  static readonly members: HealthAlertLevelEnum[] = [];
  static readonly UNKNOWN = this.addMember({ id: 'unknown', svgIconMap: SeverityIcons.UNKNOWN, sortRank: 3 });
  static readonly GOOD = this.addMember({ id: 'good', svgIconMap: HealthIcons.GOOD, sortRank: 2 });
  static readonly MINOR = this.addMember({ id: 'minor', svgIconMap: SeverityIcons.MINOR, sortRank: 1 });
  static readonly MAJOR = this.addMember({ id: 'major', svgIconMap: SeverityIcons.MAJOR, sortRank: 0 });
}
