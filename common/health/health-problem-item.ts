import type { Alert } from '@common/alerts/alert';
import type { AlertSeverityEnum } from '@common/core/alert-severity-enum';

import type { EntityHealthCondition } from './entity-health';
import type { EntityHealthConditionEnum } from './entity-health-condition-enum';
import type { HealthEntityKindEnum } from './health-entity-kind-enum';

interface HealthProblem {
  category: HealthEntityKindEnum;
  entity: EntityHealthCondition;
  sourceAlert?: Alert;
}

/** An entry in a list of problems, with the translation keys of its texts. */
export class HealthProblemItem {
  readonly id: string;
  readonly category: HealthEntityKindEnum;
  readonly nameKey: string;
  readonly causesKey: string;
  readonly solutionsKey: string;
  readonly entityCondition: EntityHealthConditionEnum;
  readonly sourceId: string;
  readonly sourceName: string;
  readonly stackId?: string;
  readonly severity: AlertSeverityEnum;
  readonly sourceAlert?: Alert;

  constructor({ category, entity, sourceAlert }: HealthProblem) {
    this.id = entity.getId();
    this.category = category;
    this.nameKey = entity.condition.getStr();
    this.causesKey = entity.condition.getCauses(category);
    this.solutionsKey = entity.condition.getSolutions(category);
    this.entityCondition = entity.condition;
    this.sourceId = entity.entityId;
    this.sourceName = entity.entityName;
    this.stackId = entity.stackId;
    this.severity = entity.severity;
    this.sourceAlert = sourceAlert;
  }
}
