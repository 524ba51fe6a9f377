import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { Observable, Subject, throwError } from 'rxjs';

import { HttpConstants } from './http-constants';
import { hasNoResponse } from './lost-response';
import { OfflineError } from './offline-error';
import { RecordGoneError } from './record-gone-error';
import { RequestDeniedError } from './request-denied-error';

export enum RequestErrorEnum {
  HOST_UNREACHABLE = 'HOST_UNREACHABLE',
  READ_FAILED = 'READ_FAILED',
  ADD_FAILED = 'ADD_FAILED',
  UPDATE_FAILED = 'UPDATE_FAILED',
  /** The record to be changed has been removed meanwhile. */
  GONE = 'GONE',
  /** Access was denied, or the user has signed out. */
  REFUSED = 'REFUSED',
  /** There is no connection, so nothing was sent. */
  OFFLINE = 'OFFLINE',
  /** The response was lost, and it is unknown whether the request succeeded. */
  NO_RESPONSE = 'NO_RESPONSE',
  DELETE_FAILED = 'DELETE_FAILED',
  ACTION_FAILED = 'ACTION_FAILED',
  SERVER_ERROR = 'SERVER_ERROR',
}

/** Reports failed requests by the kind of error. */
@Injectable({ providedIn: 'root' })
export class ConnectivityIssueService {
  /** The lost responses that were reported to the user. Reads without a response aren't reported. */
  private static readonly withoutResponse = new WeakSet<object>();

  private readonly logger = inject(Logger);
  private readonly issues = new Subject<RequestErrorEnum>();
  /** Emits when a read gets 404. Its subscribers find out why and inform the user, so the error isn't reported. */
  readonly missing = new Subject<void>();

  static isNotFoundError(error: unknown): boolean {
    return statusOf(error) === HttpConstants.HTTP_STATUS_NOT_FOUND;
  }

  /** Whether the record to be changed has been removed meanwhile. */
  static isGoneError(error: unknown): boolean {
    return error instanceof RecordGoneError || this.isNotFoundError(error);
  }

  /** Whether the repository's own message says more than "not saved", or "not saved" would only be a guess. */
  static hasOwnMessage(error: unknown): boolean {
    return (
      error instanceof RequestDeniedError ||
      error instanceof OfflineError ||
      this.isGoneError(error) ||
      this.withoutResponse.has(error as object)
    );
  }

  getConnectivityIssueObservable(): Observable<RequestErrorEnum> {
    return this.issues.asObservable();
  }

  connectivityIssueDetected(issue: RequestErrorEnum) {
    this.issues.next(issue);
  }

  handleReadError(error: unknown) {
    if (this.missing.observed && ConnectivityIssueService.isNotFoundError(error)) {
      this.missing.next();
      return throwError(() => error);
    }
    return this.handleError(error, RequestErrorEnum.READ_FAILED);
  }

  handleAddError(error: unknown) {
    return this.handleError(error, RequestErrorEnum.ADD_FAILED);
  }

  handleUpdateError(error: unknown) {
    return this.handleError(
      error,
      ConnectivityIssueService.isGoneError(error) ? RequestErrorEnum.GONE : RequestErrorEnum.UPDATE_FAILED,
    );
  }

  handleDeleteError(error: unknown) {
    return this.handleError(error, RequestErrorEnum.DELETE_FAILED);
  }

  handleActionError(error: unknown) {
    return this.handleError(error, RequestErrorEnum.ACTION_FAILED);
  }

  /** Reports a server error and returns undefined. Returns any other error. */
  verifyCommonError<E>(error: E): E | undefined {
    const left = this.reportStatus(
      error,
      status => status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR,
      RequestErrorEnum.SERVER_ERROR,
    );
    // not every caller logs the error
    if (!left && error) this.logger.error(describeError(error));
    return left;
  }

  /** Reports an unreachable server and returns undefined. Returns any other error. */
  verifyHostUnreachableError<E>(error: E): E | undefined {
    return this.reportStatus(
      error,
      status => status === HttpConstants.HTTP_STATUS_NO_RESPONSE || status === HttpConstants.HTTP_STATUS_TIMEOUT,
      RequestErrorEnum.HOST_UNREACHABLE,
    );
  }

  /** Reports the kind of error and rethrows it. */
  private handleError(error: unknown, kind: RequestErrorEnum): Observable<never> {
    const fail = throwError(() => error);
    if (error instanceof RequestDeniedError || !this.verifyCommonError(error)) return fail;
    const isRead = kind === RequestErrorEnum.READ_FAILED;
    if (error instanceof OfflineError) this.connectivityIssueDetected(RequestErrorEnum.OFFLINE);
    else if (!isRead && hasNoResponse(error)) {
      ConnectivityIssueService.withoutResponse.add(error as object);
      this.connectivityIssueDetected(RequestErrorEnum.NO_RESPONSE);
    }
    // a read without a response is retried automatically
    else if (!isRead || (statusOf(error) ?? 0) >= HttpConstants.HTTP_STATUS_BAD_REQUEST)
      this.connectivityIssueDetected(kind);
    return fail;
  }

  private reportStatus<E>(error: E, matches: (status: number) => boolean, issue: RequestErrorEnum): E | undefined {
    const status = statusOf(error);
    if (status === undefined || !matches(status)) return error;
    this.connectivityIssueDetected(issue);
    return undefined;
  }
}

function statusOf(error: unknown): number | undefined {
  return error instanceof HttpErrorResponse ? error.status : undefined;
}
