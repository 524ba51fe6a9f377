import { DateTime } from '@common/core/date-time';

import { SecurityThreatBase, SecurityThreatReply } from './security-threat-base';
import { ThreatActionEnum } from './threat-action-enum';

export interface ThreatExceptionReply extends SecurityThreatReply {
  updatedDate?: number;
  action?: string;
}

/** Allows or blocks all threats with a certain signature. The `id` of the exception is the ID of the signature. */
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
