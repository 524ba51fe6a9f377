import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { NamedEntity, NamedRecord } from '@common/core/named-entity';
import { EffectivePolicyReply, EffectivePolicySchedule } from '@common/policies/effective-policy-schedule';
import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';

import { NetworkSecurityEnum } from './network-security-enum';
import { NetworkTypeEnum } from './network-type-enum';

export interface NetworkSummaryReply extends NamedRecord {
  type?: string;
  authentication?: string;
  security?: string;
  health?: string;
  isAuthenticationRequired?: boolean;
  isEnabled?: boolean;
  networkActivationEffectivePolicy?: EffectivePolicyReply;
}

/** The main properties of a wireless network that uses a RADIUS profile. */
export class NetworkSummary extends NamedEntity {
  readonly type: NetworkTypeEnum;
  readonly security: NetworkSecurityEnum;
  readonly health: HealthSeverityEnum;
  readonly isAuthenticationRequired: boolean;
  readonly isEnabled: boolean;
  readonly networkActivationEffectivePolicy?: EffectivePolicySchedule;

  constructor(reply: NetworkSummaryReply) {
    super(reply);
    this.type = NetworkTypeEnum.fromApiId(reply.type) ?? NetworkTypeEnum.MAIN;
    this.security = NetworkSecurityEnum.fromApiIds(reply.authentication, reply.security);
    this.health = HealthSeverityEnum.fromApiId(reply.health);
    this.isAuthenticationRequired = !!reply.isAuthenticationRequired;
    this.isEnabled = !!reply.isEnabled;
    this.networkActivationEffectivePolicy = EffectivePolicySchedule.from(reply.networkActivationEffectivePolicy);
  }

  getScheduleState() {
    if (!this.isEnabled) return ScheduleStateEnum.INACTIVE;
    return this.networkActivationEffectivePolicy?.weekSchedule.scheduleState ?? ScheduleStateEnum.ACTIVE;
  }
}
