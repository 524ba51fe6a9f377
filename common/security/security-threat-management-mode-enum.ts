import { EnumBase } from '@common/core/enum-base';
import { ApiThreatManagementMode } from '@common/wire/security';

export class SecurityThreatManagementModeEnum extends EnumBase {
  static readonly members: SecurityThreatManagementModeEnum[] = [];
  static readonly DISABLED = this.addMember({
    apiId: ApiThreatManagementMode.Disabled,
    str: 'security-threat-management-mode-enum.DISABLED.str',
  });
  static readonly PREVENTION = this.addMember({
    apiId: ApiThreatManagementMode.Prevention,
    str: 'security-threat-management-mode-enum.PREVENTION.str',
  });

  static readonly fallback = this.DISABLED;
}
