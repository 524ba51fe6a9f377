import { inject, Injectable, OnDestroy, signal } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  concat,
  defer,
  filter,
  first,
  Observable,
  of,
  Subscription,
  switchMap,
  tap,
  throwIfEmpty,
  timer,
} from 'rxjs';

/**
 * Base of the services that report which actions and features are available. Loads the data of the current subject (a
 * site, an organisation or the signed-in user) and keeps it in signals, so templates and `computed` update when a
 * response arrives.
 */
@Injectable()
export abstract class AccessServiceBase<T> implements OnDestroy {
  protected readonly logger = inject(Logger);
  protected readonly subscriptions = new Subscription();
  protected readonly isInitialized = new BehaviorSubject(false);
  private readonly refresh = new BehaviorSubject<void>(undefined);
  private readonly known = signal(false);
  private readonly failed = signal(false);
  private isStarted = false;

  /** Whether the data of the selected site, organisation or user has loaded. Stays true if a later refresh fails. */
  readonly isKnown = this.known.asReadonly();
  /** Whether the last request failed. It is retried automatically. */
  readonly hasFailed = this.failed.asReadonly();

  /** Starts loading. Further calls have no effect. */
  init() {
    if (this.isStarted) return;
    this.isStarted = true;
    this.start();
  }

  ngOnDestroy() {
    this.subscriptions.unsubscribe();
    this.resetMapping();
  }

  /** Emits after each successful load. Also emits on subscription if the data is already loaded. */
  isInitializedObservable(): Observable<true> {
    return this.isInitialized.pipe(filter((isInitialized): isInitialized is true => isInitialized));
  }

  forceRefresh() {
    this.refresh.next();
  }

  /** Loads the data again, and emits when that has succeeded. */
  forceRefreshObservable(): Observable<true> {
    return defer(() => {
      this.forceRefresh();
      return this.isInitializedObservable().pipe(first());
    });
  }

  abstract resetMapping(): void;

  /**
   * Emits whether there is data to load: `false` if nothing is selected or no user is signed in. Emits on subscription,
   * and again when the selection or the user changes.
   */
  protected abstract watchSubject(): Observable<boolean>;
  protected abstract read(): Observable<T>;
  /** Replaces the stored data with the response. */
  protected abstract fill(reply: T): void;

  protected start() {
    this.subscriptions.add(
      combineLatest([this.watchSubject().pipe(tap(() => this.known.set(false))), this.refresh])
        .pipe(
          switchMap(([hasSubject]) => {
            this.isInitialized.next(false);
            this.failed.set(false);
            return hasSubject ? this.readWithRetries() : of(undefined);
          }),
        )
        .subscribe(reply => {
          if (!reply) return this.resetMapping();
          this.known.set(true);
          this.isInitialized.next(true);
        }),
    );
  }

  /**
   * Loads the data, and retries after a failure. Until a retry succeeds, the previous data stays available: clearing it
   * would hide fields of the open page and discard what the user has typed into them.
   */
  private readWithRetries(): Observable<T | undefined> {
    return defer(() => this.read()).pipe(
      throwIfEmpty(() => new Error('The request was refused')),
      // a response that `fill` can't process counts as a failure, too
      tap(reply => {
        this.fill(reply);
        this.failed.set(false);
      }),
      catchError((error: unknown) => {
        this.logger.error(`Failed to load permissions or capabilities: ${describeError(error)}`);
        this.failed.set(true);
        const nextAttempt = timer(RestDatasource.defaultPeriodMs).pipe(
          switchMap(() => RestDatasource.appIsPaused),
          first(isPaused => !isPaused),
          switchMap(() => this.readWithRetries()),
        );
        return this.known() ? nextAttempt : concat(of(undefined), nextAttempt);
      }),
    );
  }
}
