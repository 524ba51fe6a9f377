import { Injectable } from '@angular/core';
import { listOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { compareComparable } from '@common/core/comparators';
import { readEach } from '@common/core/lists';

import { SecurityThreatEvent, SecurityThreatEventReply } from './security-threat-event';

interface ThreatEventsReply {
  elements?: SecurityThreatEventReply[];
  exceptionConfiguredForRuleIds?: string[];
}

export class ThreatEventList extends listOf('threatList', (body?: ThreatEventsReply) =>
  readEach(body?.elements, threat => new SecurityThreatEvent(threat)).sort(compareComparable),
) {
  readonly exceptionConfiguredForRuleIds: string[];

  constructor(body?: ThreatEventsReply) {
    super(body);
    this.exceptionConfiguredForRuleIds = body?.exceptionConfiguredForRuleIds ?? [];
  }
}

@Injectable({ providedIn: 'root' })
export class SecurityThreatEventsDatasource extends RestDatasource<ThreatEventList> {
  protected readonly resourcePath = 'securityThreatEvents';
  protected readonly objectType = ThreatEventList;
}
