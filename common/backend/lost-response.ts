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

/**
 * Whether the server may have executed the request although it failed. If so, check the result before you report a
 * failure or retry.
 */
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
 * Options for requests whose caller checks the result itself after a lost response. The repository then doesn't report
 * the lost response as an error.
 */
export const REPORT_AFTER_CHECK = { processError: (error: unknown) => !mayHaveSucceeded(error) };

/**
 * After a lost response, calls `check` to find out whether the request succeeded. If it did, `check` emits a value,
 * which replaces the response. If not, `check` completes without a value. While there is no connection, `check` is
 * repeated, however long that takes.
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
      // if the check fails as well, the result stays unknown: rethrow the original error
      catchError(() => fail),
      throwIfEmpty(() => (hasNoResponse(error) ? new RequestNotSentError() : error)),
    );
  });
}

/** Repeats a failed check once: at the first check, the server may still have been processing the request. */
export function retryCheck<T>(): MonoTypeOperatorFunction<T> {
  return check => check.pipe(retry({ count: 1, delay: CHECK_AGAIN_MS }));
}

const whenActive = () => timer(CHECK_AGAIN_MS).pipe(switchMap(() => appIsPaused.pipe(first(isPaused => !isPaused))));

/** Whether the server couldn't be reached, or took too long to respond. */
export function isUnreachable(error: unknown): boolean {
  return error instanceof HttpErrorResponse && NO_RESPONSE.includes(error.status);
}
