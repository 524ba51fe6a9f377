import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { compareComparable } from '@common/core/comparators';
import { readEach } from '@common/core/lists';

import { SecurityThreatEvent, SecurityThreatEventReply } from './security-threat-event';

export class ThreatEventList {
  readonly exceptionConfiguredForRuleIds: string[];
  readonly threatList: SecurityThreatEvent[];

  constructor(body?: { elements?: SecurityThreatEventReply[]; exceptionConfiguredForRuleIds?: string[] }) {
    this.exceptionConfiguredForRuleIds = body?.exceptionConfiguredForRuleIds ?? [];
    this.threatList = readEach(body?.elements, threat => new SecurityThreatEvent(threat)).sort(compareComparable);
  }

  getSortedEntities() {
    return this.threatList;
  }

  getEntity(id: string) {
    return this.threatList.find(threat => threat.id === id);
  }
}

@Injectable({ providedIn: 'root' })
export class SecurityThreatEventsDatasource extends RestDatasource<ThreatEventList> {
  protected readonly resourcePath = 'securityThreatEvents';
  protected readonly objectType = ThreatEventList;
}
