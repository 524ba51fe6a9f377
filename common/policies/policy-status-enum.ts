import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { HealthIcons, SeverityIcons } from '@common/core/svg-icon-name';
import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';
import { ApiPolicyStatus } from '@common/wire/policies';

interface PolicyStatusRecord extends EnumRecord {
  /** Whether the status describes a problem. A problem is displayed instead of the state of the schedule. */
  isAffecting: boolean;
  canSavePolicy: boolean;
  scheduleState?: ScheduleStateEnum;
}

/**
 * The status of a policy. The API calls a complete policy "active". The application displays the policy as `ACTIVE` or
 * `INACTIVE`, depending on whether the policy is in effect now.
 */
export class PolicyStatusEnum extends EnumBase<PolicyStatusRecord> {
  static readonly members: PolicyStatusEnum[] = [];

  static readonly COMPLETE = this.addMember({
    apiId: ApiPolicyStatus.Active,
    str: 'policy-status-enum.COMPLETE.str',
    svgIcon: 'form_checkmark',
    icon: 'qv-checkmark',
    colorClass: 'value-entity-cleared',
    isAffecting: false,
    canSavePolicy: true,
    sortRank: 5,
  });

  static readonly LIMIT_EXCEEDED = this.addMember({
    apiId: ApiPolicyStatus.LimitExceeded,
    str: 'policy-status-enum.LIMIT_EXCEEDED.str',
    svgIconMap: SeverityIcons.MAJOR,
    icon: 'qv-info-circled',
    colorClass: 'major-alert',
    isAffecting: true,
    canSavePolicy: true,
    sortRank: 2,
  });

  static readonly INCOMPLETE = this.addMember({
    apiId: ApiPolicyStatus.Incomplete,
    str: 'policy-status-enum.INCOMPLETE.str',
    svgIconMap: SeverityIcons.MAJOR,
    icon: 'qv-alert',
    colorClass: 'major-alert',
    isAffecting: true,
    canSavePolicy: false,
    sortRank: 0,
  });

  static readonly NOT_APPLICABLE = this.addMember({
    apiId: ApiPolicyStatus.NotApplicable,
    str: 'policy-status-enum.NOT_APPLICABLE.str',
    svgIconMap: SeverityIcons.MINOR,
    icon: 'qv-alert',
    colorClass: 'minor-alert',
    isAffecting: true,
    canSavePolicy: true,
    sortRank: 1,
  });

  static readonly ACTIVE = this.addMember({
    id: 'status-active',
    str: ScheduleStateEnum.ACTIVE.getStr(),
    svgIconMap: HealthIcons.GOOD,
    icon: 'qv-shape-circle',
    colorClass: 'health-severity-good',
    isAffecting: false,
    canSavePolicy: true,
    scheduleState: ScheduleStateEnum.ACTIVE,
    sortRank: 4,
  });

  static readonly INACTIVE = this.addMember({
    id: 'status-inactive',
    str: ScheduleStateEnum.INACTIVE.getStr(),
    svgIconMap: SeverityIcons.UNKNOWN,
    icon: 'qv-shape-square',
    colorClass: 'health-severity-unknown',
    isAffecting: false,
    canSavePolicy: true,
    scheduleState: ScheduleStateEnum.INACTIVE,
    sortRank: 3,
  });

  static readonly UNKNOWN = this.addMember({
    id: 'unknown',
    str: 'global-common.unknown',
    svgIconMap: SeverityIcons.UNKNOWN,
    isAffecting: false,
    canSavePolicy: true,
    sortRank: 6,
  });

  /**
   * `fromApiId` returns this member for values that this version doesn't know. For a missing value, it returns
   * `ACTIVE`, the first member without an `apiId`.
   */
  static readonly fallback = this.UNKNOWN;

  static getMatchingScheduleState(state?: ScheduleStateEnum) {
    return state && this.members.find(member => member.getScheduleState() === state);
  }

  getScheduleState() {
    return this.memberItem.scheduleState;
  }

  canSavePolicy() {
    return this.memberItem.canSavePolicy;
  }

  hasAffectingSeverity() {
    return this.memberItem.isAffecting;
  }
}
