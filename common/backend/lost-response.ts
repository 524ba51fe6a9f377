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
const CHECK_AGAIN_MS = 2_000;

/** Whether a failed request may still have succeeded on the server. Check that before you report a failure or retry. */
export function mayHaveSucceeded(error: unknown): boolean {
  return (
    hasNoResponse(error) ||
    (error instanceof HttpErrorResponse && error.status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR)
  );
}

/** Whether a request got no response at all, so that its result is unknown. */
export function hasNoResponse(error: unknown): boolean {
  return error instanceof TimeoutError || (isUnreachable(error) && !(error instanceof RequestNotSentError));
}

/**
 * Suppresses the repository's error message if the response was lost: the caller checks the result first, then reports.
 */
export const REPORT_AFTER_CHECK = { processError: (error: unknown) => !mayHaveSucceeded(error) };

/**
 * Replaces a lost response by the result of `check`, which emits a value if the request succeeded, and none if it
 * didn't. Without a connection, `check` is repeated until there is one, however long that takes.
 */
export function recoverLostResponse<R>(
  check: () => Observable<R>,
  mayBeDone = mayHaveSucceeded,
): MonoTypeOperatorFunction<R> {
  return catchError((error: unknown) => {
    const fail = throwError(() => error);
    if (!mayBeDone(error)) return fail;
    const delay = (failure: unknown) =>
      failure instanceof TimeoutError || isUnreachable(failure) ? whenActive() : throwError(() => failure);
    return defer(check).pipe(
      retry({ delay }),
      // if the check fails as well, the result stays unknown
      catchError(() => fail),
      throwIfEmpty(() => (hasNoResponse(error) ? new RequestNotSentError() : error)),
    );
  });
}

/** Repeats a failed check once, because the first one may have come before the server was done. */
export function repeatCheckOnce<T>(): MonoTypeOperatorFunction<T> {
  return check => check.pipe(retry({ count: 1, delay: CHECK_AGAIN_MS }));
}

const whenActive = () => timer(CHECK_AGAIN_MS).pipe(switchMap(() => appIsPaused.pipe(first(isPaused => !isPaused))));

function isUnreachable(error: unknown): boolean {
  return error instanceof HttpErrorResponse && NO_RESPONSE.includes(error.status);
}
