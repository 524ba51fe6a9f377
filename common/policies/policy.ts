import { NamedEntity, NamedRecord } from '@common/core/named-entity';

import { PolicyActionEnum } from './policy-action-enum';
import { PolicyTypeEnum } from './policy-type-enum';

export interface PolicyReply extends NamedRecord {
  isEnabled?: boolean;
  action?: string;
  policyType?: string;
}

/** What networks and schedules tell of the policies that concern them. */
export class Policy extends NamedEntity {
  readonly isEnabled: boolean;
  readonly action: PolicyActionEnum;
  readonly policyType: PolicyTypeEnum;

  constructor(reply: PolicyReply = {}) {
    super(reply);
    this.isEnabled = !!reply.isEnabled;
    this.action = PolicyActionEnum.fromApiId(reply.action);
    this.policyType = PolicyTypeEnum.fromApiId(reply.policyType);
  }
}
