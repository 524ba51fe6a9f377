import { EnumBase } from '@common/core/enum-base';
import { ApiEventAttributeValue, ApiEventOrigin, ApiEventState } from '@common/wire/events';

/** The outcome of an event. */
export class EventStateEnum extends EnumBase {
  static readonly members: EventStateEnum[] = [];
  static readonly FAILURE = this.addRanked({
    apiId: ApiEventState.Failure,
    str: 'event-state-enum.FAILURE.str',
    icon: 'qv-fail',
    svgIcon: 'status_critical',
    colorClass: 'health-severity-poor',
  });
  static readonly SUCCESS = this.addRanked({
    apiId: ApiEventState.Success,
    str: 'event-state-enum.SUCCESS.str',
    icon: 'qv-alert-cleared',
    svgIcon: 'status_good',
    colorClass: 'health-severity-good',
  });
  static readonly NONE = this.addRanked({
    apiId: 'none',
    str: 'event-state-enum.NONE.str',
    icon: 'qv-help-circled',
    svgIcon: 'status_unknown',
    colorClass: 'health-severity-unknown',
  });

  static readonly fallback = this.NONE;
}

/** Who caused an event. */
export class EventOriginEnum extends EnumBase {
  static readonly members: EventOriginEnum[] = [];
  static readonly SYSTEM = this.addMember({ apiId: ApiEventOrigin.System, str: 'event-type-enum.SYSTEM.str' });
  static readonly USER = this.addMember({ apiId: ApiEventOrigin.User, str: 'event-type-enum.USER.str' });
  static readonly UNKNOWN = this.addMember({ apiId: 'unknown', str: 'event-type-enum.UNKNOWN.str' });

  static readonly fallback = this.UNKNOWN;
}

/** The predefined values of event attributes. */
export class EventAttributeValueEnum extends EnumBase {
  static readonly members: EventAttributeValueEnum[] = [];
  static readonly REASON_SCHEDULED_UPDATE = this.addMember({
    apiId: ApiEventAttributeValue.ReasonScheduledUpdate,
    str: 'event-attribute-value-enum.REASON_SCHEDULED_UPDATE.str',
  });
  static readonly REASON_USER_TRIGGERED = this.addMember({
    apiId: ApiEventAttributeValue.ReasonUserTriggered,
    str: 'event-attribute-value-enum.REASON_USER_TRIGGERED.str',
  });
  static readonly REASON_DEVICE_RESET = this.addMember({
    apiId: ApiEventAttributeValue.ReasonDeviceReset,
    str: 'event-attribute-value-enum.REASON_DEVICE_RESET.str',
  });
  static readonly VALUE_WAN_REDUNDANCY_ACTIVE_LOAD_BALANCING = this.addMember({
    apiId: ApiEventAttributeValue.ValueWanRedundancyActiveLoadBalancing,
    str: 'event-attribute-value-enum.VALUE_WAN_REDUNDANCY_ACTIVE_LOAD_BALANCING.str',
  });
  static readonly VALUE_WAN_REDUNDANCY_ACTIVE_BACKUP_FAILOVER = this.addMember({
    apiId: ApiEventAttributeValue.ValueWanRedundancyActiveBackupFailover,
    str: 'event-attribute-value-enum.VALUE_WAN_REDUNDANCY_ACTIVE_BACKUP_FAILOVER.str',
  });
  static readonly VALUE_THREAT_PREVENTION_ENABLED = this.addMember({
    apiId: ApiEventAttributeValue.ValueThreatPreventionEnabled,
    str: 'event-attribute-value-enum.VALUE_THREAT_PREVENTION_ENABLED.str',
  });
  static readonly VALUE_THREAT_PREVENTION_DISABLED = this.addMember({
    apiId: ApiEventAttributeValue.ValueThreatPreventionDisabled,
    str: 'event-attribute-value-enum.VALUE_THREAT_PREVENTION_DISABLED.str',
  });
  static readonly UNKNOWN = this.addMember({ apiId: 'unknown', str: 'event-attribute-value-enum.UNKNOWN.str' });

  static readonly fallback = this.UNKNOWN;
}
