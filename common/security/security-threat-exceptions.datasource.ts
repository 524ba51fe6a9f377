import { Injectable } from '@angular/core';
import { listOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { compareComparable } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { Observable } from 'rxjs';

import type { SecurityThreatEvent } from './security-threat-event';
import { ThreatException, ThreatExceptionReply } from './threat-exception';

export class ThreatExceptionList extends listOf('threatExceptionList', (body?: { elements?: ThreatExceptionReply[] }) =>
  readEach(body?.elements, exception => new ThreatException(exception)).sort(compareComparable),
) {}

@Injectable({ providedIn: 'root' })
export class SecurityThreatExceptionsDatasource extends RestDatasource<ThreatExceptionList> {
  protected readonly resourcePath = 'securityThreatExceptions';
  protected readonly objectType = ThreatExceptionList;

  override create<R = unknown>(threat: SecurityThreatEvent): Observable<R> {
    return super.create(threat, { isDone: exceptions => !!exceptions.getEntity(threat.signatureId) });
  }
}
