import { HttpErrorResponse } from '@angular/common/http';
import {
  catchError,
  defer,
  EmptyError,
  first,
  MonoTypeOperatorFunction,
  Observable,
  retry,
  switchMap,
  throwError,
  throwIfEmpty,
  timeout,
  TimeoutError,
  timer,
} from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { RequestNotSentError } from './captive-portal-response';
import { HttpConstants } from './http-constants';

const NO_RESPONSE: number[] = [HttpConstants.HTTP_STATUS_NO_RESPONSE, HttpConstants.HTTP_STATUS_TIMEOUT];
const CHECK_AGAIN_MS = 2_000;
/** How long the server may continue to process a request after the response was lost. */
export const MAX_PROCESSING_MS = 10_000;

/** The response was lost, but a check has shown that the request didn't succeed. */
export class NotAppliedError extends RequestNotSentError {}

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
 * which replaces the response. If not, `check` completes without a value. It is then repeated until `MAX_PROCESSING_MS`
 * after the loss, because the server may still be processing the request. While there is no connection, `check` is
 * repeated, however long that takes.
 */
export function recoverLostResponse<R>(
  check: () => Observable<R>,
  mayBeDone = mayHaveSucceeded,
): MonoTypeOperatorFunction<R> {
  return catchError((error: unknown) => {
    if (!mayBeDone(error)) return throwError(() => error);
    const isLost = hasNoResponse(error);
    // a 504 comes from a gateway that has stopped waiting for the server. After any other response, such as a 500, the
    // server has finished, so a single check is enough.
    const mayBeProcessing = isLost || (error as HttpErrorResponse).status === HttpConstants.HTTP_STATUS_GATEWAY_TIMEOUT;
    const processingEnd = performance.now() + (mayBeProcessing ? MAX_PROCESSING_MS : 0);
    let isLastCheck = false;
    const delay = (failure: unknown) =>
      failure instanceof TimeoutError || isUnreachable(failure) || (failure instanceof EmptyError && !isLastCheck)
        ? whenActive()
        : throwError(() => failure);
    return defer(() => {
      // decide this before the check, not after it: a slow check may return the state before `processingEnd`
      isLastCheck = performance.now() >= processingEnd;
      return check();
    }).pipe(
      throwIfEmpty(),
      retry({ delay }),
      // if the check fails, the result stays unknown: rethrow the original error
      catchError((failure: unknown) =>
        throwError(() => (isLost && failure instanceof EmptyError ? new NotAppliedError() : error)),
      ),
    );
  });
}

/**
 * For a `check` that the user has to wait for, because the page has no buttons meanwhile: without a connection, it ends
 * after a while. `recoverLostResponse` then fails with the original error, and the result stays unknown. While the
 * application is in the background, the user isn't waiting, so the check continues.
 */
export function endWithoutConnection<R>(): MonoTypeOperatorFunction<R> {
  return check =>
    check.pipe(
      timeout(HttpConstants.REQUEST_TIMEOUT_MS),
      catchError((error: unknown) => {
        const isLost = error instanceof TimeoutError || isUnreachable(error);
        return throwError(() => (isLost && !appIsPaused.value ? new Error('The result is unknown') : error));
      }),
    );
}

const whenActive = () => timer(CHECK_AGAIN_MS).pipe(switchMap(() => appIsPaused.pipe(first(isPaused => !isPaused))));

/** Whether the server couldn't be reached, or took too long to respond. */
export function isUnreachable(error: unknown): boolean {
  return error instanceof HttpErrorResponse && NO_RESPONSE.includes(error.status);
}
