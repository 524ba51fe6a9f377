import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { Observable, Subject, throwError } from 'rxjs';

import { HttpConstants } from './http-constants';
import { hasNoResponse } from './lost-response';
import { OfflineError } from './offline-error';
import { RecordDeletedError } from './record-deleted-error';
import { RequestDeniedError } from './request-denied-error';

export enum RequestErrorEnum {
  HOST_UNREACHABLE = 'HOST_UNREACHABLE',
  READ_FAILED = 'READ_FAILED',
  /** The server has refused to start a search. */
  SEARCH_REFUSED = 'SEARCH_REFUSED',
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

/** Receives the errors of failed requests and emits their kind. `ConnectivityService` shows a message for each kind. */
@Injectable({ providedIn: 'root' })
export class ConnectivityIssueService {
  /** The errors that were reported as `NO_RESPONSE`: the user has already got a message about them. */
  private static readonly withoutResponse = new WeakSet<object>();

  private readonly logger = inject(Logger);
  private readonly issues = new Subject<RequestErrorEnum>();
  /**
   * Emits when a read gets 404. If there is a subscriber, it has to inform the user: this service then doesn't report
   * the error.
   */
  readonly missing = new Subject<void>();

  static isNotFoundError(error: unknown): boolean {
    return statusOf(error) === HttpConstants.HTTP_STATUS_NOT_FOUND;
  }

  static isServiceUnavailable(error: unknown): boolean {
    return statusOf(error) === HttpConstants.HTTP_STATUS_SERVICE_UNAVAILABLE;
  }

  /** Whether the request failed because the record has been deleted meanwhile. */
  static isGoneError(error: unknown): boolean {
    return error instanceof RecordDeletedError || this.isNotFoundError(error);
  }

  /**
   * Whether the user has already got a specific message about the error. A general message, such as "not saved", must
   * not replace it.
   */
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

  handleReadError(error: unknown, kind = RequestErrorEnum.READ_FAILED) {
    if (this.missing.observed && ConnectivityIssueService.isNotFoundError(error)) {
      this.missing.next();
      return throwError(() => error);
    }
    return this.handleError(error, kind);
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

  /** Reports a server error (5xx) and returns undefined. Returns any other error without reporting it. */
  verifyCommonError<E>(error: E): E | undefined {
    const unreported = this.reportStatus(
      error,
      status => status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR,
      RequestErrorEnum.SERVER_ERROR,
    );
    // log the error here, because not every caller does
    if (!unreported && error) this.logger.error(describeError(error));
    return unreported;
  }

  /** Reports an unreachable server and returns undefined. Returns any other error without reporting it. */
  verifyHostUnreachableError<E>(error: E): E | undefined {
    return this.reportStatus(
      error,
      status => status === HttpConstants.HTTP_STATUS_NO_RESPONSE || status === HttpConstants.HTTP_STATUS_TIMEOUT,
      RequestErrorEnum.HOST_UNREACHABLE,
    );
  }

  /** Reports the error as `kind`, or as a more specific kind, and rethrows it. */
  private handleError(error: unknown, kind: RequestErrorEnum): Observable<never> {
    const fail = throwError(() => error);
    if (error instanceof RequestDeniedError || !this.verifyCommonError(error)) return fail;
    const isRead = [RequestErrorEnum.READ_FAILED, RequestErrorEnum.SEARCH_REFUSED].includes(kind);
    if (error instanceof OfflineError) this.connectivityIssueDetected(RequestErrorEnum.OFFLINE);
    else if (!isRead && hasNoResponse(error)) {
      ConnectivityIssueService.withoutResponse.add(error as object);
      this.connectivityIssueDetected(RequestErrorEnum.NO_RESPONSE);
    }
    // don't report a read without a response: it is retried automatically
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
