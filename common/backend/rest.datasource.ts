import { HttpClient, HttpContext, HttpErrorResponse, HttpParams } from '@angular/common/http';
import { inject, Injectable, OnDestroy } from '@angular/core';
import { isPresent } from '@common/core/comparators';
import { Logger } from '@common/core/logger';
import { dropNullEntries } from '@common/core/null-entries';
import {
  catchError,
  debounceTime,
  defer,
  dematerialize,
  distinctUntilChanged,
  filter,
  first,
  identity,
  map,
  materialize,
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
import { ConfigService } from './config.service';
import { ConnectivityIssueService } from './connectivity-issue.service';
import { ConnectivityService } from './connectivity.service';
import { bodyOf, Sendable } from './copy-to-edit';
import { EntitySubscriberService } from './entity-subscriber.service';
import {
  ApiPathEnum,
  HttpConstants,
  IS_BACKGROUND,
  LARGE_RESOURCE,
  notIdempotent,
  RETRY_COUNT,
} from './http-constants';
import { includesChanges, mergeChanges, withModelValues, AtomicKeys } from './merge-changes';
import { Poller } from './poller';
import { RecordSaver, StoredRecord } from './record-saver';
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
import { ResourceWriter } from './resource-writer';
import { cacheKey, ResponseCache } from './response-cache';
import { UserSession } from './user-session';
import { appendToPath, encodePath, withAction } from './url-path';

export type { Sendable };
export type * from './request-options';

/** The number of retries of a read that the user waits for. */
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
  /** How long a page can show cached data after the last poll, in ms. */
  static readonly DATA_CACHE_EXPIRATION_PERIOD = 60_000;
  static readonly defaultPeriodMs = 10_000;
  static readonly appIsPaused = appIsPaused;
  private static readonly resetAll = new Subject<void>();
  private static numberOfResets = 0;

  protected abstract readonly resourcePath: string;
  protected abstract readonly objectType: new (body: never) => T;
  /**
   * Whether the response grows with the size of the site, up to megabytes. A large response shares its unchanged parts
   * with the previous response, so models must not modify it.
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
  /**
   * Creates the model of a single record. With it, a save of a copy (`copyToEdit`) sends unchanged settings as the model
   * reads them, for example with its defaults. Without it, they are sent as received.
   */
  protected readonly toModel?: (record: never) => Sendable;
  /** Groups of keys that are merged as a unit, at any depth of the record. */
  protected readonly atomicKeys: readonly AtomicKeys[] = [];
  /**
   * The key of a record's name. If the response to a new record is lost, the name shows whether the record was created.
   */
  protected readonly nameKey: string = 'name';

  protected readonly httpClient = inject(HttpClient);
  protected readonly configService = inject(ConfigService);
  private readonly entitySubscriberService = inject(EntitySubscriberService);
  private readonly userSession = inject(UserSession);
  protected readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly connectivityService = inject(ConnectivityService);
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
  private readonly saver = new RecordSaver({
    read: url => this.readUrl(url),
    readWhenOnline: url => this.readWhenOnline(url),
    mergeChanges: (stored, before, after) => this.mergeChanges(stored, before, after),
    includesChanges: (stored, before, after) => includesChanges(this.toRequestFormat(stored), before, after),
    bindToSession: () => this.userSession.bindToSession(),
    whileConnected: () => this.connectivityService.whileConnected(),
  });
  private readonly writer = new ResourceWriter<T>(
    {
      getUrl: options => this.getUrl(options),
      httpOptions: (params, context) => this.httpOptions(params, context),
      readWhenOnline: url => this.readWhenOnline(url),
      wrap: body => this.newResponseType(body),
      createCacheUpdate: options => this.createCacheUpdate(options),
      nameKey: () => this.nameKey,
      isSiteRelated: () => this.siteRelated,
    },
    this.saver,
  );

  constructor() {
    const siteChange = this.entitySubscriberService.getSelectedOnIdChange().pipe(filter(() => this.siteRelated));
    this.emptyCacheWhen(siteChange);
    this.emptyCacheWhen(RestDatasource.resetAll);
    // read the data of the new site at once, and cancel the running requests for the previous site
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
   * Updates the displayed items (`current`) in place with the values of a new response (`fresh`), so that their rows
   * aren't created again. Doesn't add or remove items. Returns true if the new response lacks an item, or if the value
   * of a watched key has changed.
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
    return this.read({ retryCount: AWAITED_READ_RETRIES, ...options });
  }

  getOnceWithSubPath(subPath: string) {
    return this.getOnce({ subPath });
  }

  /** Reads the resource. If the request fails, emits the cached data. */
  getOnceCached(options?: ReadOptions): Observable<T | undefined> {
    return this.getOnce(options).pipe(this.useCacheOnFailure(options));
  }

  /** Returns the cached data, or reads the resource if nothing is cached. */
  getOnceRecent(options?: ReadOptions): Observable<T> {
    const cached = this.cache.get(options).value;
    return cached === undefined ? this.getOnce(options) : of(cached);
  }

  /**
   * If the resource is being polled, emits the cached data. Otherwise, or if nothing is cached yet, reads the resource
   * once. Subscribers of a running poll don't get the response of this additional read.
   */
  getOncePolled(options?: Pick<ReadOptions, 'retryCount' | 'isBackground'>): Observable<T> {
    return defer(() => {
      const isPolled = this.poller.isPolled();
      const cached = isPolled && !this.poller.isSuspended ? this.cache.get().value : undefined;
      return cached === undefined ? this.getOnce({ ...options, updateCacheSubject: !isPolled }) : of(cached);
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

  create<R = unknown>(entity?: Sendable, options?: CreateOptions & LostResponseCheck<T>): Observable<R> {
    return this.writer.create(entity, options);
  }

  /** Saves only the user's changes if the entity was made by `copyToEdit`. Sends any other entity as it is. */
  update<R = unknown>(entity?: Sendable, options?: UpdateOptions): Observable<R> {
    return this.writer.update(entity, options);
  }

  delete<R = unknown>(entity?: Sendable, options?: ActionOptions & LostResponseCheck<T>): Observable<R> {
    return this.writer.delete(entity, options);
  }

  /**
   * Sends an action, such as a restart, by POST. To query data that depends on the request body, set `kind` to `query`.
   * `onError` replaces the default error message.
   */
  executeAction<R = unknown>(
    entity?: Sendable,
    options?: ActionOptions & LostResponseCheck<T>,
    onError?: (error: HttpErrorResponse) => Observable<R>,
  ): Observable<R> {
    return this.writer.executeAction(entity, options, onError);
  }

  batchCreate<R = unknown>(entities: Sendable[]): Observable<R> {
    return this.writer.batch(this.batchCreateRequestSuffix, entities.map(bodyOf), notIdempotent());
  }

  batchUpdate<R = unknown>(entities: Sendable[]): Observable<R> {
    return this.writer.batch(
      this.batchUpdateRequestSuffix,
      entities.map(entity => ({ ...(bodyOf(entity) as object), id: entity.id })),
    );
  }

  batchDelete<R = unknown>(entities: Sendable[]): Observable<R> {
    return this.writer.batch(
      this.batchDeleteRequestSuffix,
      entities.map(({ id }) => id),
    );
  }

  batchExecute<R = unknown>(entity: Sendable, action: string): Observable<R> {
    return this.writer.batch(withAction(this.batchExecuteRequestSuffix, action), bodyOf(entity));
  }

  /** Reports a server error (5xx) and emits `undefined`. Rethrows any other error. */
  catchErrorVerifyCommon(error: HttpErrorResponse): Observable<undefined> {
    const unreported = this.connectivityIssueService.verifyCommonError(error);
    return unreported ? throwError(() => unreported) : of(undefined);
  }

  /** Creates the model for a response. Subclasses can override this method to pass more than the body to the model. */
  protected newResponseType(body: unknown): T {
    return new this.objectType(body as never);
  }

  /** Creates the model for the response of a write, and caches it as the current data. */
  protected setDataType(body: unknown): T {
    const data = this.newResponseType(body);
    this.cache.get().next(data);
    return data;
  }

  /** Converts a record from a response to the format of a request. */
  protected toRequestFormat(stored: StoredRecord): StoredRecord {
    if (!this.toModel) return stored;
    // keep the keys that the model omits: another user may have changed them
    return { ...stored, ...(withModelValues(stored, bodyOf(this.toModel(stored as never))) as object) };
  }

  /**
   * Returns the request body of a save: the server record with the user's changes. The changes are the difference
   * between `before` and `after`.
   */
  protected mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown): unknown {
    return mergeChanges(stored && this.toRequestFormat(stored), before, after, this.atomicKeys);
  }

  protected httpClientGet(_options: ReadOptions, url: string, httpOptions: HttpOptions): Observable<unknown> {
    // `LargeReplyInterceptor` has already removed the null entries from large responses
    return this.httpClient.get<unknown>(url, httpOptions).pipe(tap(body => this.isLarge || dropNullEntries(body)));
  }

  /** Returns the part of the URL that names the site, the domain or the customer, with a trailing slash. */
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
   * Repeats the read if a write ends meanwhile, because the response may not contain the change yet. Completes without
   * a value if access is denied.
   */
  protected repeatReadAfterWrite<R>(read: () => Observable<R>): Observable<R> {
    return this.writer.written.pipe(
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

  /** Returns a function that caches the response of a save, unless the user or the site has changed meanwhile. */
  private createCacheUpdate(options: WriteOptions) {
    const isCurrent = this.createSelectionCheck();
    return (reply: unknown) => {
      if (!isCurrent()) return;
      const { siteId, ...ofSelected } = options;
      // if `siteId` is the selected site, also update the data that was read without a `siteId`
      const queries = [options, ...(siteId === this.entitySubscriberService.getSelectedId() ? [ofSelected] : [])];
      for (const entry of new Set(queries.map(query => this.cache.get(query))))
        if (entry.value !== undefined) entry.next(this.newResponseType(reply));
    };
  }

  /**
   * Returns a function that checks whether the user and the site are still the same. If not, a response must be
   * ignored.
   */
  createSelectionCheck() {
    const { numberOfResets } = RestDatasource;
    const siteId = this.entitySubscriberService.getSelectedId();
    return () =>
      numberOfResets === RestDatasource.numberOfResets &&
      (!this.siteRelated || siteId === this.entitySubscriberService.getSelectedId());
  }

  private readUrl(url: string, context = this.readContext()) {
    return this.httpClientGet({}, url, this.httpOptions(undefined, context));
  }

  /**
   * Reads the resource after a lost response. A 403 doesn't redirect the user, who may be on another page. Instead, the
   * read fails, because the result of the write stays unknown.
   */
  private readWhenOnline(url: string) {
    const context = this.readContext().set(RETRY_COUNT, AWAITED_READ_RETRIES).set(IS_BACKGROUND, true);
    return this.readUrl(url, context).pipe(throwIfEmpty(() => new RequestDeniedError('Access denied')));
  }

  private readContext() {
    return new HttpContext().set(LARGE_RESOURCE, this.isLarge ? this.resourcePath : '');
  }

  private read({
    updateCacheSubject = true,
    handleError = false,
    retryCount = 0,
    isBackground = false,
    failsIfDenied = false,
    ...options
  }: ReadOptions): Observable<T> {
    const context = this.readContext().set(RETRY_COUNT, retryCount).set(IS_BACKGROUND, isBackground);
    return defer(() => {
      const isCurrent = this.createSelectionCheck();
      const writes = this.saver.countWrites();
      return this.getUrl(options).pipe(
        first(),
        switchMap(url =>
          this.httpClientGet(options, url, this.httpOptions(options.params, context)).pipe(
            tap(body => !options.params && isCurrent() && this.saver.cacheReply(url, body, writes)),
          ),
        ),
        map(body => this.newResponseType(body)),
        tap(data => updateCacheSubject && isCurrent() && this.cache.get(options).next(data)),
      );
    }).pipe(
      failsIfDenied ? throwIfEmpty(() => new RequestDeniedError('Access denied')) : identity,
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
      this.read({ ...options, updateCacheSubject: false, handleError: true }).pipe(this.useCacheOnFailure(options)),
    );
  }

  private useCacheOnFailure(options?: ReadOptions) {
    return catchError<T, Observable<T | undefined>>(() => {
      this.logger.error(`Failed to retrieve the data for resource "${this.resourcePath}"`);
      const cached = this.cache.get(options).value;
      if (cached === undefined) this.failedReads.next(cacheKey(options));
      return of(cached);
    });
  }
}
