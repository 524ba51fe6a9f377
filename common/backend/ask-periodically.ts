import { catchError, EMPTY, exhaustMap, Observable, timer } from 'rxjs';

import { RestDatasource } from './rest.datasource';

/**
 * Sends the request at once and then every period, while there is a subscriber. Continues after an error. Never cancels
 * a pending request: on a slow connection, no response would ever arrive.
 */
export function askPeriodically<T>(ask: () => Observable<T>): Observable<T> {
  return timer(0, RestDatasource.defaultPeriodMs).pipe(exhaustMap(() => ask().pipe(catchError(() => EMPTY))));
}
