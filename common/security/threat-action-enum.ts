import { EnumBase } from '@common/core/enum-base';
import { ApiThreatAction } from '@common/wire/security';

/** Whether an exception allows or blocks the threats with its signature. */
export class ThreatActionEnum extends EnumBase {
  static readonly members: ThreatActionEnum[] = [];
  static readonly ALLOW = this.addMember({
    apiId: ApiThreatAction.Allow,
    str: 'security-threat-action-enum.ALLOW.str',
    icon: 'qv-info-circled',
    svgIcon: 'status_circle_information',
    sortRank: 1,
  });
  static readonly BLOCK = this.addMember({
    apiId: ApiThreatAction.Block,
    str: 'security-threat-action-enum.BLOCK.str',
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
