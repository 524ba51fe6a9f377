import { HttpErrorResponse } from '@angular/common/http';
import {
  catchError,
  MonoTypeOperatorFunction,
  Observable,
  retry,
  throwError,
  throwIfEmpty,
  timeout,
  TimeoutError,
} from 'rxjs';

import { NeverArrivedError } from './foreign-answer';
import { HttpConstants } from './http-constants';

/** Whether what was asked for may have been done all the same: look before it is called failed, or asked for again. */
export function hasLostAnswer(error: unknown): boolean {
  // the repositories keep back a failure of the service itself
  if (!error || error instanceof TimeoutError) return true;
  if (error instanceof NeverArrivedError) return false;
  const statuses: number[] = [HttpConstants.HTTP_STATUS_NO_RESPONSE, HttpConstants.HTTP_STATUS_TIMEOUT];
  return (
    error instanceof HttpErrorResponse &&
    (statuses.includes(error.status) || error.status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR)
  );
}

/** For a request after which somebody looks whether it was done: only then it is known whether there is a failure to tell of. */
export const TOLD_ONCE_LOOKED = { processError: (error: unknown) => !hasLostAnswer(error) };

/**
 * `look` yields what takes the place of a lost answer, and nothing where the work wasn't done. It has time to wait for a connection,
 * which may be gone for a moment.
 */
export function unlessDone<R>(look: () => Observable<R>, mayBeDone = hasLostAnswer): MonoTypeOperatorFunction<R> {
  return catchError((error: unknown) => {
    const fail = throwError(() => error);
    return mayBeDone(error)
      ? look().pipe(
          timeout(HttpConstants.REQUEST_TIMEOUT_MS),
          catchError(() => fail),
          throwIfEmpty(() => error),
        )
      : fail;
  });
}

const LOOK_AGAIN_MS = 2_000;

/** For a look that fails where the work wasn't done, but may have come too early. */
export function lookTwice<T>(): MonoTypeOperatorFunction<T> {
  return look => look.pipe(retry({ count: 1, delay: LOOK_AGAIN_MS }));
}
