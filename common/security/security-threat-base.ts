import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { DateTime } from '@common/core/date-time';
import { EntityBase } from '@common/core/entity-base';
import type { EnumBase } from '@common/core/enum-base';

import { SecurityThreatCategoryEnum } from './security-threat-category-enum';
import { ThreatTypeEnum } from './threat-type-enum';

export interface SecurityThreatReply {
  id?: string;
  description?: string;
  severity?: string;
  classification?: { category?: string; type?: string };
}

/** The common properties of detected threats and of the exceptions that the user has created. */
export abstract class SecurityThreatBase extends EntityBase {
  readonly description: string;
  readonly severity: AlertSeverityEnum;
  readonly category: SecurityThreatCategoryEnum;
  readonly type?: ThreatTypeEnum;
  readonly date: DateTime;

  constructor(reply: SecurityThreatReply, date?: number) {
    super();
    this.id = reply.id ?? '';
    this.description = reply.description ?? '';
    this.severity = AlertSeverityEnum.fromApiId(reply.severity);
    this.category = SecurityThreatCategoryEnum.fromApiId(reply.classification?.category);
    this.type = ThreatTypeEnum.fromApiId(reply.classification?.type);
    this.date = new DateTime(date);
  }

  /** The state or action that lists display at the end of the row. */
  abstract getStateOrActionEnum(): EnumBase;

  getName() {
    return this.description;
  }

  /** Newest first. */
  compareTo(other: SecurityThreatBase) {
    return other.date.compareTo(this.date);
  }
}
