import { DateTime } from '@common/core/date-time';

import { SecurityThreatBase, SecurityThreatReply } from './security-threat-base';
import { ThreatEndpoint, ThreatEndpointReply } from './threat-endpoint';
import { ThreatProtocolEnum } from './threat-protocol-enum';
import { ThreatStateEnum } from './threat-state-enum';

export interface SecurityThreatEventReply extends SecurityThreatReply {
  signatureId?: string;
  occurDate?: number;
  source?: ThreatEndpointReply | null;
  destination?: ThreatEndpointReply | null;
  state?: string;
  protocol?: string;
  malwareFamily?: string;
  cve?: string;
  exceptionCreationDate?: number;
}

/**
 * A detected threat that was blocked or allowed. The user can create an exception: all threats with the same signature
 * are then allowed instead of blocked, or blocked instead of allowed.
 */
export class SecurityThreatEvent extends SecurityThreatBase {
  readonly signatureId: string;
  readonly occurDate: DateTime;
  readonly source: ThreatEndpoint;
  readonly sourceName: string;
  readonly destination: ThreatEndpoint;
  readonly destinationName: string;
  readonly state: ThreatStateEnum;
  readonly protocol: ThreatProtocolEnum;
  readonly malware?: string;
  readonly cve?: string;
  readonly exceptionCreationDate?: DateTime;

  constructor(reply: SecurityThreatEventReply) {
    super(reply, reply.occurDate);
    this.signatureId = reply.signatureId ?? '';
    this.occurDate = this.date;
    this.source = new ThreatEndpoint(reply.source);
    this.sourceName = this.source.getName();
    this.destination = new ThreatEndpoint(reply.destination);
    this.destinationName = this.destination.getName();
    this.state = ThreatStateEnum.fromApiId(reply.state);
    this.protocol = ThreatProtocolEnum.fromApiId(reply.protocol);
    this.malware = reply.malwareFamily;
    this.cve = reply.cve;
    this.exceptionCreationDate = reply.exceptionCreationDate ? new DateTime(reply.exceptionCreationDate) : undefined;
  }

  hasException() {
    return !!this.exceptionCreationDate;
  }

  isThreatBlocked() {
    return this.state === ThreatStateEnum.BLOCKED;
  }

  canAddBlockException() {
    return !this.hasException() && this.state === ThreatStateEnum.ALLOWED;
  }

  canAddAllowException() {
    return !this.hasException() && this.state === ThreatStateEnum.BLOCKED;
  }

  getStateOrActionEnum() {
    return this.state;
  }

  /** Returns the body of the request that creates an exception for threats with the same signature. */
  prepareData() {
    return { signatureId: this.signatureId };
  }
}
