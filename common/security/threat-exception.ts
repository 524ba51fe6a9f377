import { DateTime } from '@common/core/date-time';

import { SecurityThreatBase, SecurityThreatReply } from './security-threat-base';
import { ThreatActionEnum } from './threat-action-enum';

export interface ThreatExceptionReply extends SecurityThreatReply {
  updatedDate?: number;
  action?: string;
}

/** What a person has decided about the threats of one signature, whose identifier it carries. */
export class ThreatException extends SecurityThreatBase {
  readonly updatedDate: DateTime;
  readonly action: ThreatActionEnum;

  constructor(reply: ThreatExceptionReply) {
    super(reply, reply.updatedDate);
    this.updatedDate = this.date;
    this.action = ThreatActionEnum.fromApiId(reply.action);
  }

  getStateOrActionEnum() {
    return this.action;
  }
}
