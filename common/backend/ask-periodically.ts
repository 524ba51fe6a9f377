import { catchError, EMPTY, exhaustMap, Observable, timer } from 'rxjs';

import { RestDatasource } from './rest.datasource';

/**
 * Asks at once and then every period, for as long as somebody listens. It goes on after a failure, which has been reported by
 * then; an answer that takes longer than a period is waited for, or none would ever arrive on a slow line.
 */
export function askPeriodically<T>(ask: () => Observable<T>): Observable<T> {
  return timer(0, RestDatasource.defaultPeriodMs).pipe(exhaustMap(() => ask().pipe(catchError(() => EMPTY))));
}
