import { EnumBase } from '@common/core/enum-base';
import { ApiThreatAction } from '@common/wire/security';

/** Whether a threat was allowed or blocked. */
export class ThreatStateEnum extends EnumBase {
  static readonly members: ThreatStateEnum[] = [];
  static readonly ALLOWED = this.addMember({
    apiId: ApiThreatAction.Allow,
    str: 'security-threat-state-enum.ALLOWED.str',
    icon: 'qv-info-circled',
    svgIcon: 'status_circle_information',
    sortRank: 1,
  });
  static readonly BLOCKED = this.addMember({
    apiId: ApiThreatAction.Block,
    str: 'security-threat-state-enum.BLOCKED.str',
    icon: 'qv-client-blocked',
    svgIcon: 'status_critical',
    sortRank: 0,
  });
  static readonly UNKNOWN = this.addMember({
    apiId: 'unknown',
    str: 'global-common.unknown',
    icon: 'qv-shape-square',
    svgIcon: 'status_critical',
    sortRank: 2,
  });

  static readonly fallback = this.UNKNOWN;
}
