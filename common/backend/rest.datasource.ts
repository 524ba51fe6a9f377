import { HttpClient, HttpContext, HttpErrorResponse, HttpParams } from '@angular/common/http';
import { inject, Injectable, OnDestroy } from '@angular/core';
import { isPresent } from '@common/core/comparators';
import { Logger } from '@common/core/logger';
import { dropNullEntries } from '@common/core/null-entries';
import { ifPresent } from '@common/core/records';
import {
  catchError,
  debounceTime,
  defaultIfEmpty,
  defer,
  delayWhen,
  dematerialize,
  distinctUntilChanged,
  EMPTY,
  filter,
  first,
  identity,
  map,
  materialize,
  MonoTypeOperatorFunction,
  NEVER,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
  takeUntil,
  tap,
  throwError,
  throwIfEmpty,
} from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { ConfigService, EnvironmentConfigService } from './config.service';
import { ConnectivityIssueService, RequestErrorEnum } from './connectivity-issue.service';
import { ConnectivityService } from './connectivity.service';
import { bodyOf, Sendable, originalBodyOf } from './copy-to-edit';
import { EntitySubscriberService } from './entity-subscriber.service';
import {
  ApiPathEnum,
  HttpConstants,
  IS_BACKGROUND,
  LARGE_RESOURCE,
  notIdempotent,
  REQUEST_TIMEOUT,
  RETRY_COUNT,
} from './http-constants';
import { InterruptedWritesService } from './interrupted-writes.service';
import { includesChanges, mergeChanges, AtomicKeys } from './merge-changes';
import { mayHaveSucceeded, recoverLostResponse } from './lost-response';
import { Poller } from './poller';
import { elementsOf, RecordSaver, StoredRecord } from './record-saver';
import { RequestDeniedError } from './request-denied-error';
import {
  ActionOptions,
  CreateOptions,
  HttpOptions,
  LostResponseCheck,
  QueryParams,
  ReadOptions,
  ScopeOptions,
  UpdateOptions,
  WriteOptions,
} from './request-options';
import { cacheKey, ResponseCache } from './response-cache';
import { UserSession } from './user-session';
import { appendToPath, encodePath } from './url-path';

export type { Sendable };
export type * from './request-options';

/** The number of retries of a one-time read, because the user waits for it. */
const AWAITED_READ_RETRIES = 10;

/**
 * Base class of the repositories. Reads a resource once or polls it, caches the latest response of each query, and
 * writes. A subclass names the resource and the model that wraps the response:
 *
 *     @Injectable({ providedIn: 'root' })
 *     export class AlertDatasource extends RestDatasource<AlertList> {
 *       protected readonly resourcePath = 'alerts';
 *       protected readonly objectType = AlertList;
 *     }
 */
@Injectable()
export abstract class RestDatasource<T> implements OnDestroy {
  static readonly DATA_CACHE_EXPIRATION_PERIOD = 60_000;
  static readonly defaultPeriodMs = 10_000;
  static readonly appIsPaused = appIsPaused;
  private static readonly resetAll = new Subject<void>();
  private static numberOfResets = 0;

  protected abstract readonly resourcePath: string;
  protected abstract readonly objectType: new (body: never) => T;
  /**
   * Whether the response grows with the size of the site, up to megabytes. Such responses share their unchanged parts
   * with the previous one, so models must not modify them.
   */
  protected readonly isLarge: boolean = false;
  /** Whether polling starts later while a screen opens (`delayLowPriorityPolling`). */
  protected readonly isLowPriority: boolean = false;
  protected siteRelated = true;
  protected apiPrefix = ApiPathEnum.API;
  protected readonly batchCreateRequestSuffix: string = '/batchCreate';
  protected readonly batchUpdateRequestSuffix: string = '/batchUpdate';
  protected readonly batchDeleteRequestSuffix: string = '/batchDelete';
  protected readonly batchExecuteRequestSuffix: string = '/batchExecute';
  protected readonly periodMs: number = RestDatasource.defaultPeriodMs;
  /** Groups of keys that are merged as a unit, at any depth of the record. */
  protected readonly atomicKeys: readonly AtomicKeys[] = [];
  /** The key of a record's name. It identifies a new record whose response was lost. */
  protected readonly nameKey: string = 'name';

  protected readonly httpClient = inject(HttpClient);
  protected readonly configService = inject(ConfigService);
  private readonly entitySubscriberService = inject(EntitySubscriberService);
  private readonly userSession = inject(UserSession);
  protected readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly interruptedWritesService = inject(InterruptedWritesService);
  private readonly brand = String(inject(EnvironmentConfigService).whiteLabelling.getApiId());
  protected readonly logger = inject(Logger);

  protected readonly destroyed = new Subject<void>();
  private readonly cache = new ResponseCache<T>(RestDatasource.DATA_CACHE_EXPIRATION_PERIOD, this.destroyed);
  private readonly poller = new Poller<T>(
    {
      read: options => this.readForPoll(options),
      hasUrl: options => !this.siteRelated || !!(this.entitySubscriberService.getSelectedId() ?? options?.siteId),
      periodMs: () => this.periodMs,
      isLowPriority: () => this.isLowPriority,
    },
    this.cache,
  );
  private readonly failedReads = new Subject<string>();
  private readonly written = new Subject<void>();
  private readonly saver = new RecordSaver({
    read: url => this.readUrl(url),
    readWhenOnline: url => this.readWhenOnline(url),
    mergeChanges: (stored, before, after) => this.mergeChanges(stored, before, after),
    includesChanges: (stored, before, after) => includesChanges(this.toSentForm(stored), before, after),
    bindToSession: () => this.userSession.bindToSession(),
    whileConnected: () => this.connectivityService.whileConnected(),
  });

  constructor() {
    const siteChange = this.entitySubscriberService.getSelectedOnIdChange().pipe(filter(() => this.siteRelated));
    this.emptyCacheWhen(siteChange);
    this.emptyCacheWhen(RestDatasource.resetAll);
    // subscribers continue with the new site at once, and running requests for the previous site are cancelled
    siteChange.pipe(filter(isPresent), takeUntil(this.destroyed)).subscribe(() => this.poller.refresh());
  }

  /** Clears the caches of all repositories when the user signs out. */
  static resetAllCachedData() {
    this.numberOfResets++;
    this.resetAll.next();
  }

  /**
   * Delays low-priority polling by `duration` milliseconds, so that an opening screen gets the processor and the
   * network for itself.
   */
  static delayLowPriorityPolling(duration: number) {
    Poller.delayLowPriority(duration);
  }

  /**
   * Updates the displayed items in place from a new list, so that screens keep their objects. Returns whether a watched
   * key has changed or an item is gone.
   */
  static refreshData<I extends { id?: string }>(
    current: I[] | undefined,
    fresh: I[] | undefined,
    watchedKeys: (keyof I)[] = [],
    stopAtFirstMissing = false,
    ignoredKeys: (keyof I)[] = [],
  ): boolean {
    if (!current || !fresh) return true;
    let changed = false;
    for (const item of current) {
      const update = fresh.find(({ id }) => id === item.id);
      if (!update) {
        if (stopAtFirstMissing) return true;
        changed = true;
        continue;
      }
      const keys = new Set([...Object.keys(item), ...Object.keys(update)] as (keyof I)[]);
      for (const key of keys) {
        if (item[key] === update[key] && key in item === key in update) continue;
        if (watchedKeys.includes(key)) changed = true;
        if (ignoredKeys.includes(key)) continue;
        if (key in update) item[key] = update[key];
        else delete item[key];
      }
    }
    return changed;
  }

  ngOnDestroy() {
    this.destroyed.next();
    this.destroyed.complete();
  }

  getOnce(options?: ReadOptions): Observable<T> {
    return this.read({ ...options, retryCount: AWAITED_READ_RETRIES });
  }

  getOnceWithSubPath(subPath: string) {
    return this.getOnce({ subPath });
  }

  /** Falls back to the cached data if the request fails. */
  getOnceCached(options?: ReadOptions): Observable<T | undefined> {
    return this.getOnce(options).pipe(this.lastKnownOnFailure(options));
  }

  /** Returns the cached data, or reads the resource if nothing is cached. */
  getOnceRecent(options?: ReadOptions): Observable<T> {
    const known = this.cache.get(options).value;
    return known === undefined ? this.getOnce(options) : of(known);
  }

  /**
   * Returns the latest data of a running poll, or else reads once. Subscribers of the poll don't get the result of that
   * read.
   */
  getOncePolled({ isBackground }: Pick<ReadOptions, 'isBackground'> = {}): Observable<T> {
    return defer(() => {
      const isPolled = this.poller.isPolled();
      const known = isPolled && !this.poller.isSuspended ? this.cache.get().value : undefined;
      return known === undefined ? this.getOnce({ isBackground, updateCacheSubject: !isPolled }) : of(known);
    });
  }

  /**
   * Polls the resource, with one request per period for all subscribers. New subscribers get the cached data at once.
   */
  getPeriodically(options?: ReadOptions): Observable<T | undefined> {
    return this.poller.poll(options);
  }

  getPeriodicallyNonNull(options?: ReadOptions): Observable<T> {
    return this.getPeriodically(options).pipe(filter(isPresent));
  }

  getPeriodicallyWithSubPath(subPath: string) {
    return this.getPeriodically({ subPath });
  }

  getLastKnownDataObservable(options?: ReadOptions): Observable<T | undefined> {
    return RestDatasource.appIsPaused.pipe(
      distinctUntilChanged(),
      debounceTime(0),
      switchMap(paused => (paused ? NEVER : this.cache.get(options))),
    );
  }

  /** Emits when a read fails while nothing is cached, so that a list can show an error. */
  getReadFailedObservable(options?: ReadOptions): Observable<unknown> {
    return this.failedReads.pipe(filter(key => key === cacheKey(options)));
  }

  forceRefresh(resetCache = true) {
    if (resetCache) this.emptyCache();
    this.poller.refresh();
  }

  forceRefreshObservable(): Observable<T> {
    this.forceRefresh();
    return this.getPeriodicallyNonNull().pipe(first());
  }

  suspendPeriodical() {
    this.poller.isSuspended = true;
  }

  resumePeriodical() {
    this.poller.isSuspended = false;
  }

  create<R = unknown>(entity?: Sendable, options: CreateOptions & LostResponseCheck<T> = {}): Observable<R> {
    const context = notIdempotent();
    if (options.timeoutMs) context.set(REQUEST_TIMEOUT, options.timeoutMs);
    return this.write(options, url => {
      const body = bodyOf(entity);
      return this.httpClient
        .post<R>(url, body, this.httpOptions(options.params, context))
        .pipe(this.recoverLostResponse(url, options, this.saver.createNewRecordCheck(url, body, this.nameKey)));
    }).pipe(
      catchError((error: HttpErrorResponse) =>
        options.processError?.(error) === false
          ? throwError(() => error)
          : this.connectivityIssueService.handleAddError(error),
      ),
      this.reportInterruption(options),
    );
  }

  /** Saves only the user's changes if the entity was made by `copyToEdit`. Sends any other entity as it is. */
  update<R = unknown>(entity?: Sendable, options: UpdateOptions = {}): Observable<R> {
    const id = options.skipEntityIdInPath ? undefined : entity?.id;
    const send = (url: string, body: unknown, isOnce = false) =>
      this.httpClient.put<R>(
        appendToPath(url, undefined, id),
        body,
        this.httpOptions(options.params, isOnce ? shortSingleAttempt() : undefined),
      );
    const fail = (error: HttpErrorResponse) => this.connectivityIssueService.handleUpdateError(error);
    if (options.isCommand) return this.write(options, url => send(url, bodyOf(entity)), false).pipe(catchError(fail));
    const sendAsItIs = (url: string) => {
      const body = bodyOf(entity);
      return this.saver.enqueueSave(url, id, () =>
        send(url, body).pipe(this.saver.recoverLostSave(url, id, undefined, body)),
      );
    };
    const isCopy = originalBodyOf(entity) !== undefined;
    return (isCopy ? this.saveChanges(entity!, id, options, send) : this.write(options, sendAsItIs)).pipe(
      catchError(fail),
      this.reportInterruption(options),
    );
  }

  delete<R = unknown>(entity?: Sendable, options: ActionOptions & LostResponseCheck<T> = {}): Observable<R> {
    const isGone = (error: unknown) => !options.action && ConnectivityIssueService.isNotFoundError(error);
    const lacksIt = (reply: unknown) =>
      !!entity?.id && !options.subPath && elementsOf(reply)?.every(({ id }) => id !== entity.id) === true;
    return this.write({ siteId: options.siteId }, url =>
      this.httpClient
        .delete<R>(
          withAction(appendToPath(url, options.subPath, entity?.id), options.action),
          this.httpOptions(options.params, contextOf(options)),
        )
        .pipe(
          // 404 means that it is already deleted, perhaps by a first attempt whose response was lost
          catchError((error: unknown) => (isGone(error) ? of(undefined as R) : throwError(() => error))),
          this.recoverLostResponse(url, options, lacksIt),
        ),
    ).pipe(
      catchError((error: HttpErrorResponse) => this.connectivityIssueService.handleDeleteError(error)),
      this.reportInterruption(options),
    );
  }

  executeAction<R = unknown>(
    entity?: Sendable,
    options: ActionOptions & LostResponseCheck<T> = {},
    onError?: (error: HttpErrorResponse) => Observable<R>,
  ): Observable<R> {
    const context = contextOf(options);
    if (options.timeoutMs) context.set(REQUEST_TIMEOUT, options.timeoutMs);
    const { isQuery = !options.action } = options;
    const siteId = options.siteId ?? this.entitySubscriberService.getSelectedId();
    return this.write(
      { siteId: options.siteId },
      url =>
        this.httpClient
          .post<R>(
            withAction(appendToPath(url, options.subPath, entity?.id), options.action),
            bodyOf(entity),
            this.httpOptions(options.params, context),
          )
          .pipe(this.recoverLostResponse(url, { ...options, siteId })),
      !isQuery,
    ).pipe(
      catchError((error: HttpErrorResponse) => {
        if (onError) return onError(error);
        return options.processError?.(error) === false
          ? throwError(() => error)
          : this.connectivityIssueService.handleActionError(error);
      }),
      isQuery || onError ? identity : this.reportInterruption(options),
    );
  }

  batchCreate<R = unknown>(entities: Sendable[]): Observable<R> {
    return this.batch(this.batchCreateRequestSuffix, entities.map(bodyOf), notIdempotent());
  }

  batchUpdate<R = unknown>(entities: Sendable[]): Observable<R> {
    return this.batch(
      this.batchUpdateRequestSuffix,
      entities.map(entity => ({ ...(bodyOf(entity) as object), id: entity.id })),
    );
  }

  batchDelete<R = unknown>(entities: Sendable[]): Observable<R> {
    return this.batch(
      this.batchDeleteRequestSuffix,
      entities.map(({ id }) => id),
    );
  }

  batchExecute<R = unknown>(entity: Sendable, action: string): Observable<R> {
    return this.batch(withAction(this.batchExecuteRequestSuffix, action), bodyOf(entity));
  }

  /** Continues with `undefined` after a server error, which it reports. Rethrows any other error. */
  catchErrorVerifyCommon(error: HttpErrorResponse): Observable<undefined> {
    const left = this.connectivityIssueService.verifyCommonError(error);
    return left ? throwError(() => left) : of(undefined);
  }

  /** Wraps a response. Subclasses override it to pass more than the body. */
  protected newResponseType(body: unknown): T {
    return new this.objectType(body as never);
  }

  /** Wraps the response of a write and caches it as the current data. */
  protected setDataType(body: unknown): T {
    const data = this.newResponseType(body);
    this.cache.get().next(data);
    return data;
  }

  /** Converts a server record to the form that the server accepts, if it returns another one. */
  protected toSentForm(stored: StoredRecord): StoredRecord {
    return stored;
  }

  /**
   * Returns the request body of a save: the server record with the user's changes, which lead from `before` to `after`.
   */
  protected mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown): unknown {
    return mergeChanges(stored && this.toSentForm(stored), before, after, this.atomicKeys);
  }

  protected httpClientGet(_options: ReadOptions, url: string, httpOptions: HttpOptions): Observable<unknown> {
    // `LargeReplyInterceptor` has already removed them from large responses
    return this.httpClient.get<unknown>(url, httpOptions).pipe(tap(body => this.isLarge || dropNullEntries(body)));
  }

  /** The part of the URL that names the site, the domain or the customer, with a trailing slash. */
  protected getEntityPath(options: ScopeOptions): string {
    return this.siteRelated ? this.getSitePath(options) : '';
  }

  protected getSitePath(options: ScopeOptions): string {
    const site = this.entitySubscriberService.getSelected();
    return `${site?.isTemplate ? 'siteTemplates' : 'sites'}/${this.idInPath('site', options.siteId ?? site?.id)}/`;
  }

  protected idInPath(kind: 'site' | 'customer' | 'domain' | 'unmanaged site', id: string | undefined): string {
    if (id) return encodeURIComponent(id);
    const message = `A ${kind} ID is missing for the resource "${this.resourcePath}"`;
    this.logger.error(message);
    throw new Error(message);
  }

  /** Builds the URL for the current selection. Fails if an ID that the URL needs is missing. */
  protected getUrl(options: ReadOptions | WriteOptions): Observable<string> {
    const ofTemplate =
      this.siteRelated && this.apiPrefix === ApiPathEnum.API && this.entitySubscriberService.getSelected()?.isTemplate;
    const prefix = ofTemplate ? ApiPathEnum.YORB_API : this.apiPrefix;
    try {
      const path = `${prefix}/${this.getEntityPath(options)}${encodePath(this.resourcePath)}`;
      return this.configService
        .getRestApiUrl()
        .pipe(map(restApiUrl => appendToPath(`${restApiUrl}${path}`, options.subPath)));
    } catch (error) {
      return throwError(() => error as Error);
    }
  }

  protected httpOptions(params?: QueryParams, context = new HttpContext()): HttpOptions {
    return {
      context,
      headers: this.configService.httpHeaders,
      ...(params && { params: new HttpParams({ fromObject: params }) }),
    };
  }

  /**
   * Repeats the read if something is written meanwhile, so that a stale response can't undo the change. Completes
   * without a value if access is denied.
   */
  protected repeatReadAfterWrite<R>(read: () => Observable<R>): Observable<R> {
    return this.written.pipe(
      startWith(undefined),
      switchMap(() => read().pipe(materialize())),
      first(),
      dematerialize(),
    );
  }

  protected emptyCacheWhen(event: Observable<unknown>) {
    event.pipe(takeUntil(this.destroyed)).subscribe(() => {
      this.emptyCache();
      this.saver.clear();
    });
  }

  protected emptyCache() {
    this.cache.clear();
  }

  /**
   * Takes the URL now: a queued write still goes to its own site if the selection changes. Without a connection the
   * write fails at once, unless `needsConnection` is false (queries and repeated commands).
   */
  private write<R>(options: WriteOptions, send: (url: string) => Observable<R>, needsConnection = true): Observable<R> {
    return this.getUrl(options).pipe(
      first(),
      needsConnection ? delayWhen(() => this.connectivityService.requireConnection()) : identity,
      switchMap(send),
      this.userSession.bindToSession(),
      this.failIfDenied(),
      tap(() => {
        this.saver.invalidateReplies();
        this.written.next();
      }),
    );
  }

  /** Checks after a lost response whether the write succeeded. */
  private recoverLostResponse<R>(
    url: string,
    { isDone, check, siteId }: LostResponseCheck<T> & ScopeOptions,
    isDoneBy?: (reply: unknown) => boolean,
  ): MonoTypeOperatorFunction<R> {
    const bound = this.userSession.bindToSession();
    if (check) return recoverLostResponse(() => bound(check({ siteId }) as Observable<R>));
    const hasHappened = isDone
      ? (reply: unknown) => isDone(ifPresent(reply, body => this.newResponseType(body)))
      : isDoneBy;
    if (!hasHappened) return identity;
    const isRefused = (error: unknown) => ConnectivityIssueService.isNotFoundError(error);
    const read = bound(this.readWhenOnline(url)).pipe(
      catchError((error: unknown) => (isRefused(error) ? EMPTY : throwError(() => error))),
      defaultIfEmpty(undefined),
    );
    // a retry gets 404 if the first attempt had already succeeded
    return recoverLostResponse(
      () =>
        read.pipe(
          filter(hasHappened),
          map(reply => reply as R),
        ),
      error => mayHaveSucceeded(error) || isRefused(error),
    );
  }

  /** Notifies the user if the connection is lost during the write, and reports the result once it is known. */
  private reportInterruption<R>({
    siteId,
    timeoutMs,
  }: ScopeOptions & { timeoutMs?: number }): MonoTypeOperatorFunction<R> {
    const site = this.siteRelated ? this.entitySubscriberService.getSelected() : undefined;
    const place = site && (!siteId || siteId === site.id) ? String(site) : this.brand;
    return this.interruptedWritesService.follow(place, timeoutMs);
  }

  /** Turns an empty response (access denied or signed out) into an error, so that callers don't take it for success. */
  private failIfDenied<R>(): MonoTypeOperatorFunction<R> {
    return throwIfEmpty(() => {
      this.connectivityIssueService.connectivityIssueDetected(RequestErrorEnum.REFUSED);
      return new RequestDeniedError('Access denied');
    });
  }

  private saveChanges<R>(
    copy: Sendable,
    id: string | undefined,
    options: WriteOptions,
    send: (url: string, body: unknown, isOnce: boolean) => Observable<R>,
  ): Observable<R> {
    const isCurrent = this.createSelectionCheck();
    const bound = this.userSession.bindToSession();
    return this.getUrl(options).pipe(
      first(),
      delayWhen(() => this.connectivityService.requireConnection()),
      switchMap(url => this.saver.save(copy, url, id, (...sending) => bound(send(...sending)))),
      bound,
      this.failIfDenied(),
      map(({ answer, reply }) => {
        this.written.next();
        if (reply === undefined || !isCurrent()) return answer;
        const { siteId, ...ofSelected } = options;
        // a save that names the selected site also changes the data that was read without a `siteId`
        const holders = [options, ...(siteId === this.entitySubscriberService.getSelectedId() ? [ofSelected] : [])].map(
          one => this.cache.get(one),
        );
        for (const holder of new Set(holders)) if (holder.value !== undefined) holder.next(this.newResponseType(reply));
        return answer;
      }),
    );
  }

  /**
   * Returns a function that checks whether the user and the site are still the same. If not, a response must not be
   * cached.
   */
  private createSelectionCheck() {
    const { numberOfResets } = RestDatasource;
    const siteId = this.entitySubscriberService.getSelectedId();
    return () =>
      numberOfResets === RestDatasource.numberOfResets &&
      (!this.siteRelated || siteId === this.entitySubscriberService.getSelectedId());
  }

  private readUrl(url: string, context = this.readContext()) {
    return this.httpClientGet({}, url, this.httpOptions(undefined, context));
  }

  /** Reads the resource after a lost response. The user may be on another page, so a 403 doesn't redirect them. */
  private readWhenOnline(url: string) {
    return this.readUrl(url, this.readContext().set(RETRY_COUNT, AWAITED_READ_RETRIES).set(IS_BACKGROUND, true));
  }

  private readContext() {
    return new HttpContext().set(LARGE_RESOURCE, this.isLarge ? this.resourcePath : '');
  }

  private batch<R>(suffix: string, body: unknown, context?: HttpContext): Observable<R> {
    return this.write({}, url =>
      this.httpClient.post<R>(`${url}${suffix}`, body, this.httpOptions(undefined, context)),
    ).pipe(
      catchError((error: HttpErrorResponse) => this.connectivityIssueService.handleActionError(error)),
      this.reportInterruption({}),
    );
  }

  private read({
    updateCacheSubject = true,
    handleError = false,
    retryCount = 0,
    isBackground = false,
    ...options
  }: ReadOptions): Observable<T> {
    const context = this.readContext().set(RETRY_COUNT, retryCount).set(IS_BACKGROUND, isBackground);
    return defer(() => {
      const isCurrent = this.createSelectionCheck();
      const asking = this.saver.countWrites();
      return this.getUrl(options).pipe(
        first(),
        switchMap(url =>
          this.httpClientGet(options, url, this.httpOptions(options.params, context)).pipe(
            tap(body => !options.params && isCurrent() && this.saver.cacheReply(url, body, asking)),
          ),
        ),
        map(body => this.newResponseType(body)),
        tap(data => updateCacheSubject && isCurrent() && this.cache.get(options).next(data)),
      );
    }).pipe(
      catchError((error: HttpErrorResponse) => {
        const expected = options.ignoreNotFoundError && error.status === HttpConstants.HTTP_STATUS_NOT_FOUND;
        return handleError && !expected
          ? this.connectivityIssueService.handleReadError(error)
          : throwError(() => error);
      }),
    );
  }

  private readForPoll(options?: ReadOptions): Observable<T | undefined> {
    return this.repeatReadAfterWrite(() =>
      this.read({ ...options, updateCacheSubject: false, handleError: true }).pipe(this.lastKnownOnFailure(options)),
    );
  }

  private lastKnownOnFailure(options?: ReadOptions) {
    return catchError<T, Observable<T | undefined>>(() => {
      this.logger.error(`Failed to retrieve the data for resource "${this.resourcePath}"`);
      const known = this.cache.get(options).value;
      if (known === undefined) this.failedReads.next(cacheKey(options));
      return of(known);
    });
  }
}

/** Short time-out and no retry, for a write right after a failed read. */
const shortSingleAttempt = () => notIdempotent().set(REQUEST_TIMEOUT, HttpConstants.REQUEST_SHORT_TIMEOUT_MS);

const contextOf = ({ isIdempotent = true }: ActionOptions) => (isIdempotent ? new HttpContext() : notIdempotent());

const withAction = (url: string, action?: string) => (action ? `${url}?action=${encodeURIComponent(action)}` : url);
