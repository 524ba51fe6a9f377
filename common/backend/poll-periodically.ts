import { catchError, EMPTY, exhaustMap, Observable, timer } from 'rxjs';

import { RestDatasource } from './rest.datasource';

/**
 * Sends the request on subscription and then once per period, even after an error. Skips a period while a request is
 * pending: if each period cancelled the previous request, no response would ever arrive on a slow connection.
 */
export function pollPeriodically<T>(
  send: () => Observable<T>,
  periodMs = RestDatasource.defaultPeriodMs,
): Observable<T> {
  return timer(0, periodMs).pipe(exhaustMap(() => send().pipe(catchError(() => EMPTY))));
}
