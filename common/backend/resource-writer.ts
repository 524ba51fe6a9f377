import { HttpClient, HttpContext, HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { ifPresent } from '@common/core/records';
import {
  catchError,
  defaultIfEmpty,
  delayWhen,
  EMPTY,
  filter,
  first,
  identity,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  pipe,
  Subject,
  switchMap,
  tap,
  throwError,
  throwIfEmpty,
} from 'rxjs';

import { EnvironmentConfigService } from './config.service';
import { ConnectivityIssueService, RequestErrorEnum } from './connectivity-issue.service';
import { ConnectivityService, ConnectivityStatusEnum } from './connectivity.service';
import { bodyOf, originalBodyOf, Sendable } from './copy-to-edit';
import { EntitySubscriberService } from './entity-subscriber.service';
import { HttpConstants, IS_BACKGROUND, notIdempotent, REQUEST_TIMEOUT } from './http-constants';
import { InterruptedWritesService } from './interrupted-writes.service';
import { mayHaveSucceeded, recoverLostResponse } from './lost-response';
import { elementsOf, RecordSaver } from './record-saver';
import { RequestDeniedError } from './request-denied-error';
import {
  ActionOptions,
  CreateOptions,
  HttpOptions,
  LostResponseCheck,
  QueryParams,
  ScopeOptions,
  UpdateOptions,
  WriteOptions,
} from './request-options';
import { SaveAnnouncerService } from './save-announcer.service';
import { appendToPath, withAction } from './url-path';
import { UserSession } from './user-session';

interface WrittenResource<T> {
  getUrl(options: WriteOptions): Observable<string>;
  httpOptions(params?: QueryParams, context?: HttpContext): HttpOptions;
  /** Reads the resource after a lost response. */
  readWhenOnline(url: string): Observable<unknown>;
  /** Wraps a response in the model of the resource. */
  wrap(body: unknown): T;
  /** Returns a function that caches the updated response after a save. */
  createCacheUpdate(options: WriteOptions): (reply: unknown) => void;
  nameKey(): string;
  isSiteRelated(): boolean;
}

/**
 * Sends the writes of a repository. After a lost response, it checks whether the write succeeded before it reports a
 * failure. `RecordSaver` merges and queues the changes to a record.
 */
export class ResourceWriter<T> {
  private readonly httpClient = inject(HttpClient);
  private readonly entitySubscriberService = inject(EntitySubscriberService);
  private readonly userSession = inject(UserSession);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly interruptedWritesService = inject(InterruptedWritesService);
  private readonly saveAnnouncerService = inject(SaveAnnouncerService);
  private readonly brand = String(inject(EnvironmentConfigService).whiteLabelling.getApiId());

  /** Emits after each successful write. */
  readonly written = new Subject<void>();

  constructor(
    private readonly resource: WrittenResource<T>,
    private readonly saver: RecordSaver,
  ) {}

  create<R = unknown>(entity?: Sendable, options: CreateOptions & LostResponseCheck<T> = {}): Observable<R> {
    const context = contextOf({ kind: options.kind, isIdempotent: false });
    if (options.timeoutMs) context.set(REQUEST_TIMEOUT, options.timeoutMs);
    return this.write(options, url => {
      const body = bodyOf(entity);
      return this.httpClient
        .post<R>(url, body, this.resource.httpOptions(options.params, context))
        .pipe(
          this.recoverLostResponse(url, options, this.saver.createNewRecordCheck(url, body, this.resource.nameKey())),
        );
    }).pipe(
      this.reportResult(options, error => this.connectivityIssueService.handleAddError(error)),
      options.kind ? identity : this.saveAnnouncerService.monitor(),
    );
  }

  update<R = unknown>(entity?: Sendable, options: UpdateOptions = {}): Observable<R> {
    const id = options.skipEntityIdInPath ? undefined : entity?.id;
    const send = (url: string, body: unknown, isSingleAttempt = false) =>
      this.httpClient.put<R>(
        appendToPath(url, undefined, id),
        body,
        this.resource.httpOptions(options.params, isSingleAttempt ? shortSingleAttempt() : contextOf(options)),
      );
    const sendWithoutMerge = (url: string) => {
      const body = bodyOf(entity);
      if (options.kind) return send(url, body);
      return this.saver.enqueueSave(url, id, () =>
        send(url, body).pipe(this.saver.recoverLostSave(url, id, undefined, body)),
      );
    };
    const isCopy = originalBodyOf(entity) !== undefined;
    return (isCopy ? this.saveChanges(entity!, id, options, send) : this.write(options, sendWithoutMerge)).pipe(
      this.reportResult(options, error => this.connectivityIssueService.handleUpdateError(error)),
      options.kind ? identity : this.saveAnnouncerService.monitor(),
    );
  }

  delete<R = unknown>(entity?: Sendable, options: ActionOptions & LostResponseCheck<T> = {}): Observable<R> {
    const isAlreadyDeleted = (error: unknown) => !options.action && ConnectivityIssueService.isNotFoundError(error);
    const lacksRecord = (reply: unknown) =>
      !!entity?.id && !options.subPath && elementsOf(reply)?.every(({ id }) => id !== entity.id) === true;
    return this.write({ siteId: options.siteId, kind: options.kind }, url =>
      this.httpClient
        .delete<R>(
          withAction(appendToPath(url, options.subPath, entity?.id), options.action),
          this.resource.httpOptions(options.params, contextOf(options)),
        )
        .pipe(
          // 404 means that the record is already deleted, perhaps by a first attempt whose response was lost
          catchError((error: unknown) => (isAlreadyDeleted(error) ? of(undefined as R) : throwError(() => error))),
          this.recoverLostResponse(url, options, lacksRecord),
        ),
    ).pipe(this.reportResult(options, error => this.connectivityIssueService.handleDeleteError(error)));
  }

  executeAction<R = unknown>(
    entity?: Sendable,
    options: ActionOptions & LostResponseCheck<T> = {},
    onError?: (error: HttpErrorResponse) => Observable<R>,
  ): Observable<R> {
    const context = contextOf(options);
    if (options.timeoutMs) context.set(REQUEST_TIMEOUT, options.timeoutMs);
    const siteId = options.siteId ?? this.entitySubscriberService.getSelectedId();
    return this.write({ siteId: options.siteId, kind: options.kind }, url =>
      this.httpClient
        .post<R>(
          withAction(appendToPath(url, options.subPath, entity?.id), options.action),
          bodyOf(entity),
          this.resource.httpOptions(options.params, context),
        )
        .pipe(this.recoverLostResponse(url, { ...options, siteId })),
    ).pipe(
      onError
        ? catchError(onError)
        : this.reportResult(options, error => this.connectivityIssueService.handleActionError(error)),
    );
  }

  batch<R>(suffix: string, body: unknown, context?: HttpContext): Observable<R> {
    return this.write({}, url =>
      this.httpClient.post<R>(`${url}${suffix}`, body, this.resource.httpOptions(undefined, context)),
    ).pipe(this.reportResult({}, error => this.connectivityIssueService.handleActionError(error)));
  }

  /**
   * Sends a write. Its URL is determined at once, so that a delayed write still goes to its own site if the user
   * selects another one.
   */
  private write<R>(options: WriteOptions, send: (url: string) => Observable<R>): Observable<R> {
    const bound = this.userSession.bindToSession();
    return this.resource.getUrl(options).pipe(
      first(),
      delayWhen(() => this.waitForConnection(options)),
      // don't send the request if the user has signed out while it waited
      switchMap(url => bound(of(url))),
      switchMap(send),
      this.failIfDenied(options),
      tap(() => {
        this.saver.invalidateReplies();
        this.written.next();
      }),
    );
  }

  /**
   * Emits when the request may be sent. Without a connection, a change by the user fails at once, and an automatic
   * request waits. A query is sent anyway: its response can be the first sign that the connection is back.
   */
  private waitForConnection({ kind }: WriteOptions): Observable<unknown> {
    if (kind === 'query') return of(undefined);
    if (!kind) return this.connectivityService.requireConnection();
    return this.connectivityService
      .getConnectivityStatusObservable()
      .pipe(first(status => status === ConnectivityStatusEnum.ONLINE));
  }

  private saveChanges<R>(
    copy: Sendable,
    id: string | undefined,
    options: WriteOptions,
    send: (url: string, body: unknown, isSingleAttempt: boolean) => Observable<R>,
  ): Observable<R> {
    const updateCache = this.resource.createCacheUpdate(options);
    const bound = this.userSession.bindToSession();
    return this.resource.getUrl(options).pipe(
      first(),
      delayWhen(() => this.connectivityService.requireConnection()),
      switchMap(url => this.saver.save(copy, url, id, (...sending) => bound(send(...sending)))),
      this.failIfDenied(),
      map(({ answer, reply }) => {
        this.written.next();
        if (reply !== undefined) updateCache(reply);
        return answer;
      }),
    );
  }

  /** Checks after a lost response whether the write succeeded. */
  private recoverLostResponse<R>(
    url: string,
    { isDone, removesAccess = false, check, siteId }: LostResponseCheck<T> & ScopeOptions,
    isDoneBy?: (reply: unknown) => boolean,
  ): MonoTypeOperatorFunction<R> {
    const bound = this.userSession.bindToSession();
    // a 403 must not redirect the user, who may be on another page. It doesn't say whether the write succeeded
    const readOptions = { siteId, isBackground: true, failsIfDenied: true };
    if (check) return recoverLostResponse(() => bound(check(readOptions) as Observable<R>));
    const hasSucceeded = isDone
      ? (reply: unknown) => ifPresent(reply, body => isDone(this.resource.wrap(body))) ?? removesAccess
      : isDoneBy;
    if (!hasSucceeded) return identity;
    const isNotFound = (error: unknown) => ConnectivityIssueService.isNotFoundError(error);
    const isGone = (error: unknown) => isNotFound(error) || (removesAccess && error instanceof RequestDeniedError);
    const read = bound(this.resource.readWhenOnline(url)).pipe(
      catchError((error: unknown) => (isGone(error) ? EMPTY : throwError(() => error))),
      defaultIfEmpty(undefined),
    );
    // also check after a 404: a retry gets 404 if the first attempt had already succeeded
    return recoverLostResponse(
      () =>
        read.pipe(
          filter(hasSucceeded),
          map(reply => reply as R),
        ),
      error => mayHaveSucceeded(error) || isNotFound(error),
    );
  }

  /**
   * Returns an operator that passes failures to `handleError`, except those of automatic requests and of queries
   * without a response. If the connection is lost during a change by the user, it also reports the result once it is
   * known.
   */
  private reportResult<R>(
    { kind, siteId, timeoutMs, processError = () => true }: CreateOptions,
    handleError: (error: HttpErrorResponse) => Observable<never>,
  ): MonoTypeOperatorFunction<R> {
    if (kind === 'automatic') return identity;
    const reportFailure = catchError<R, Observable<never>>((error: HttpErrorResponse) =>
      (!kind || error.status) && processError(error) ? handleError(error) : throwError(() => error),
    );
    if (kind) return reportFailure;
    const site = this.resource.isSiteRelated() ? this.entitySubscriberService.getSelected() : undefined;
    const siteOrBrand = site && (!siteId || siteId === site.id) ? String(site) : this.brand;
    return pipe(reportFailure, this.interruptedWritesService.monitor(siteOrBrand, timeoutMs));
  }

  /**
   * Binds a write to the user's session. Turns an empty response (access denied or signed out) into an error, so that
   * callers don't take it for success.
   */
  private failIfDenied<R>({ kind }: WriteOptions = {}): MonoTypeOperatorFunction<R> {
    const bound = this.userSession.bindToSession();
    return write => {
      let hasFailed = false;
      return bound(write.pipe(tap({ error: () => (hasFailed = true) }))).pipe(
        throwIfEmpty(() => {
          // a write that fails after the sign-out wasn't refused, and may even have succeeded: don't report it
          if (!hasFailed && !kind) this.connectivityIssueService.connectivityIssueDetected(RequestErrorEnum.REFUSED);
          return new RequestDeniedError('Access denied');
        }),
      );
    };
  }
}

/** Short time-out and no retry, for a write right after a failed read. */
const shortSingleAttempt = () => notIdempotent().set(REQUEST_TIMEOUT, HttpConstants.REQUEST_SHORT_TIMEOUT_MS);

const contextOf = ({ isIdempotent = true, kind }: ActionOptions) =>
  // a 403 must not redirect the user, who may be on another page when an automatic request is sent
  (isIdempotent ? new HttpContext() : notIdempotent()).set(IS_BACKGROUND, kind === 'automatic');
