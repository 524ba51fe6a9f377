import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiPolicyAction } from '@common/wire/policies';

import { PolicyConfigKindEnum } from './policy-config-kind-enum';

interface PolicyActionRecord extends EnumRecord {
  /** The kind of rule that policies with this action have. `undefined` if they have none. */
  configKind?: PolicyConfigKindEnum;
}

export class PolicyActionEnum extends EnumBase<PolicyActionRecord> {
  static readonly members: PolicyActionEnum[] = [];

  static readonly ALLOW = this.addRanked({
    apiId: ApiPolicyAction.Allow,
    str: 'policy-action-enum.ALLOW.str',
    svgIcon: 'status_good',
    icon: 'qv-checkmark-circled',
    colorClass: 'health-severity-good',
    configKind: PolicyConfigKindEnum.ACCESS_CONTROL,
  });

  static readonly BLOCK = this.addRanked({
    apiId: ApiPolicyAction.Block,
    str: 'policy-action-enum.BLOCK.str',
    svgIcon: 'status_critical',
    icon: 'qv-fail',
    colorClass: 'health-severity-poor',
    configKind: PolicyConfigKindEnum.ACCESS_CONTROL,
  });

  static readonly FORWARD = this.addRanked({
    apiId: ApiPolicyAction.Forward,
    str: 'policy-action-enum.FORWARD.str',
    svgIcon: 'technology_forward',
    icon: 'qv-carat-right',
    colorClass: 'informational-alert',
    configKind: PolicyConfigKindEnum.FORWARDING,
  });

  static readonly RESTRICT = this.addRanked({
    apiId: ApiPolicyAction.Restrict,
    str: 'policy-action-enum.RESTRICT.str',
    svgIcon: 'technology_restrict',
    icon: 'qv-carat-left',
    colorClass: 'action-restrict',
    configKind: PolicyConfigKindEnum.ACCESS_CONTROL,
  });

  static readonly ACTIVATE = this.addRanked({
    apiId: ApiPolicyAction.Activate,
    str: 'policy-action-enum.ACTIVATE.str',
    svgIcon: 'misc_sun',
    icon: 'qv-shape-circle',
    colorClass: 'health-severity-fair',
    configKind: PolicyConfigKindEnum.ACCESS_CONTROL,
  });

  static readonly DEACTIVATE = this.addRanked({
    apiId: ApiPolicyAction.Deactivate,
    str: 'policy-action-enum.DEACTIVATE.str',
    svgIcon: 'misc_moon_fill',
    icon: 'qv-shape-circle',
    colorClass: 'health-severity-unknown',
    configKind: PolicyConfigKindEnum.ACCESS_CONTROL,
  });

  static readonly UNKNOWN = this.addRanked({
    apiId: 'unknown',
    str: 'global-common.unknown',
    svgIcon: 'status_unknown',
    icon: 'qv-shape-square',
    colorClass: 'health-severity-unknown',
  });

  static readonly fallback = this.UNKNOWN;

  getConfigKind() {
    return this.memberItem.configKind;
  }

  /** Whether the policy turns networks off while its schedule is active. */
  isInvertedSchedule() {
    return this === PolicyActionEnum.DEACTIVATE;
  }
}
