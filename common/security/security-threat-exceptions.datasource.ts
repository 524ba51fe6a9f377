import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { HttpConstants } from '@common/backend/http-constants';
import { listOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { compareComparable } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { catchError, Observable, of, throwError } from 'rxjs';

import type { SecurityThreatEvent } from './security-threat-event';
import { ThreatException, ThreatExceptionReply } from './threat-exception';

export class ThreatExceptionList extends listOf('threatExceptionList', (body?: { elements?: ThreatExceptionReply[] }) =>
  readEach(body?.elements, exception => new ThreatException(exception)).sort(compareComparable),
) {}

@Injectable({ providedIn: 'root' })
export class SecurityThreatExceptionsDatasource extends RestDatasource<ThreatExceptionList> {
  protected readonly resourcePath = 'securityThreatExceptions';
  protected readonly objectType = ThreatExceptionList;

  /** Creates an exception for the threat. Also succeeds if there already is one. */
  override create<R = unknown>(threat: SecurityThreatEvent): Observable<R> {
    const isExisting = ({ status }: HttpErrorResponse) => status === HttpConstants.HTTP_STATUS_CONFLICT;
    return super
      .create<R>(threat, {
        isDone: exceptions => !!exceptions.getEntity(threat.signatureId),
        processError: error => !isExisting(error),
      })
      .pipe(
        catchError((error: HttpErrorResponse) => (isExisting(error) ? of(undefined as R) : throwError(() => error))),
      );
  }
}
