import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { compareChain, naturalCompare } from '@common/core/comparators';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { readEach } from '@common/core/lists';
import { readName } from '@common/core/texts';

import { EntityHealthConditionEnum } from './entity-health-condition-enum';

export interface HealthConditionReply {
  condition?: string;
  conditionSeverity?: string;
  id?: string;
  name?: string;
  stackId?: string;
  alertId?: string;
}

export interface EntityHealthReply {
  health?: string;
  healthConditions?: HealthConditionReply[];
}

export class EntityHealthCondition {
  readonly condition: EntityHealthConditionEnum;
  readonly severity: AlertSeverityEnum;
  readonly entityId: string;
  readonly entityName: string;
  readonly stackId?: string;
  readonly alertId?: string;

  constructor(reply: HealthConditionReply) {
    this.condition = EntityHealthConditionEnum.fromApiId(reply.condition);
    this.severity = AlertSeverityEnum.fromApiId(reply.conditionSeverity);
    this.entityId = reply.id ?? '';
    this.entityName = readName(reply.name) ?? '';
    this.stackId = reply.stackId;
    this.alertId = reply.alertId;
  }

  /** Returns an ID that stays the same when other conditions appear or disappear. */
  getId() {
    return `${this.entityId}-${this.condition.getId()}`;
  }
}

/** The health of an entity, and its problems, the most severe first. */
export class EntityHealth {
  readonly severity: HealthSeverityEnum;
  readonly conditions: EntityHealthCondition[];

  constructor(reply: EntityHealthReply = {}) {
    this.severity = HealthSeverityEnum.fromApiId(reply.health);
    this.conditions = EntityHealth.getConditions(reply.healthConditions);
  }

  static getConditions(replies?: HealthConditionReply[] | null) {
    const conditions = readEach(replies, reply => new EntityHealthCondition(reply));
    return conditions.sort((a, b) =>
      compareChain([() => a.severity.compareTo(b.severity), () => naturalCompare(a.entityName, b.entityName)]),
    );
  }
}
