import { HttpErrorResponse } from '@angular/common/http';
import {
  catchError,
  defer,
  first,
  MonoTypeOperatorFunction,
  Observable,
  retry,
  switchMap,
  throwError,
  throwIfEmpty,
  TimeoutError,
  timer,
} from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { RequestNotSentError } from './captive-portal-response';
import { HttpConstants } from './http-constants';

const NO_RESPONSE: number[] = [HttpConstants.HTTP_STATUS_NO_RESPONSE, HttpConstants.HTTP_STATUS_TIMEOUT];
const LOOK_AGAIN_MS = 2_000;

/** Whether a request may have been carried out although it failed: check before reporting a failure or sending it again. */
export function mayHaveSucceeded(error: unknown): boolean {
  return (
    hasNoResponse(error) ||
    (error instanceof HttpErrorResponse && error.status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR)
  );
}

/** Whether a request got no response at all, so that nothing is known of its result. */
export function hasNoResponse(error: unknown): boolean {
  return error instanceof TimeoutError || (isUnreachable(error) && !(error instanceof RequestNotSentError));
}

/** For a request after which the caller checks the result: only then is there a failure to report. */
export const REPORT_AFTER_CHECK = { processError: (error: unknown) => !mayHaveSucceeded(error) };

/**
 * Replaces a lost response by what `look` finds. It yields the result, or nothing if the request wasn't carried out. Without a
 * connection it is repeated until there is one, however long that takes.
 */
export function recoverLostResponse<R>(
  look: () => Observable<R>,
  mayBeDone = mayHaveSucceeded,
): MonoTypeOperatorFunction<R> {
  return catchError((error: unknown) => {
    const fail = throwError(() => error);
    if (!mayBeDone(error)) return fail;
    const delay = (failure: unknown) =>
      failure instanceof TimeoutError || isUnreachable(failure) ? whenActive() : throwError(() => failure);
    return defer(look).pipe(
      retry({ delay }),
      // the result stays unknown
      catchError(() => fail),
      throwIfEmpty(() => (hasNoResponse(error) ? new RequestNotSentError() : error)),
    );
  });
}

/** For a look that fails where the work wasn't done, but may have come too early. */
export function repeatCheckOnce<T>(): MonoTypeOperatorFunction<T> {
  return look => look.pipe(retry({ count: 1, delay: LOOK_AGAIN_MS }));
}

const whenActive = () => timer(LOOK_AGAIN_MS).pipe(switchMap(() => appIsPaused.pipe(first(isPaused => !isPaused))));

function isUnreachable(error: unknown): boolean {
  return error instanceof HttpErrorResponse && NO_RESPONSE.includes(error.status);
}
