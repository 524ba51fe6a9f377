import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { Observable, Subject, throwError } from 'rxjs';

import { HttpConstants } from './http-constants';
import { RecordGoneError } from './record-gone-error';
import { RequestRefusedError } from './request-refused-error';

export enum RequestErrorEnum {
  HOST_UNREACHABLE = 'HOST_UNREACHABLE',
  READ_FAILED = 'READ_FAILED',
  ADD_FAILED = 'ADD_FAILED',
  UPDATE_FAILED = 'UPDATE_FAILED',
  /** What was to be changed has been removed meanwhile. */
  GONE = 'GONE',
  /** It was sent by somebody who may not do it, or is signed out by now. */
  REFUSED = 'REFUSED',
  DELETE_FAILED = 'DELETE_FAILED',
  ACTION_FAILED = 'ACTION_FAILED',
  SERVER_ERROR = 'SERVER_ERROR',
}

/** Tells of failed requests what kind of trouble they mean. */
@Injectable({ providedIn: 'root' })
export class ConnectivityIssueService {
  private readonly logger = inject(Logger);
  private readonly issues = new Subject<RequestErrorEnum>();
  /** What was to be read isn't there. Whoever listens finds out why, and tells it. */
  readonly missing = new Subject<void>();

  static isNotFoundError(error: unknown): boolean {
    return statusOf(error) === HttpConstants.HTTP_STATUS_NOT_FOUND;
  }

  /** What was to be changed has been removed meanwhile. */
  static isGoneError(error: unknown): boolean {
    return error instanceof RecordGoneError || this.isNotFoundError(error);
  }

  /** The person has been told already, and more than whoever waited for the answer can say. The next person isn't told at all. */
  static isTold(error: unknown): boolean {
    return error instanceof RequestRefusedError || this.isGoneError(error);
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

  /** Reports a failure of the service itself and keeps it back; gives any other. */
  verifyCommonError<E>(error: E): E | undefined {
    const left = this.keepBack(
      error,
      status => status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR,
      RequestErrorEnum.SERVER_ERROR,
    );
    // whoever waits for the answer gets nothing that they could log
    if (!left && error) this.logger.error(describeError(error));
    return left;
  }

  /** Reports an unreachable host and keeps the failure back; gives any other. */
  verifyHostUnreachableError<E>(error: E): E | undefined {
    return this.keepBack(
      error,
      status => status === HttpConstants.HTTP_STATUS_NO_RESPONSE || status === HttpConstants.HTTP_STATUS_TIMEOUT,
      RequestErrorEnum.HOST_UNREACHABLE,
    );
  }

  private handleError(error: unknown, kind: RequestErrorEnum): Observable<never> {
    if (error instanceof RequestRefusedError) return throwError(() => error);
    const left = this.verifyCommonError(error);
    const isRefused = (statusOf(left) ?? 0) >= HttpConstants.HTTP_STATUS_BAD_REQUEST;
    // a read that got no answer is repeated by itself; what a person did is not, so they have to hear of it
    const isLostWrite = kind !== RequestErrorEnum.READ_FAILED && !statusOf(left);
    if (left && (isRefused || isLostWrite)) this.connectivityIssueDetected(kind);
    return throwError(() => left);
  }

  private keepBack<E>(error: E, matches: (status: number) => boolean, issue: RequestErrorEnum): E | undefined {
    const status = statusOf(error);
    if (status === undefined || !matches(status)) return error;
    this.connectivityIssueDetected(issue);
    return undefined;
  }
}

function statusOf(error: unknown): number | undefined {
  return error instanceof HttpErrorResponse ? error.status : undefined;
}
