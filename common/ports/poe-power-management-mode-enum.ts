import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiPoePowerManagementMode } from '@common/wire/ports';

export class PoePowerManagementModeEnum extends EnumBase {
  static readonly members: PoePowerManagementModeEnum[] = [];
  static readonly USAGE_BASED = this.addMember({
    apiId: ApiPoePowerManagementMode.UsageBased,
    ...textKeys('poe-power-management-mode-enum.USAGE_BASED', 'str', 'description'),
  });
  static readonly CLASS_BASED = this.addMember({
    apiId: ApiPoePowerManagementMode.ClassBased,
    ...textKeys('poe-power-management-mode-enum.CLASS_BASED', 'str', 'description'),
  });
}
