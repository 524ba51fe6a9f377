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
 * Base of the services that tell which actions and features are available. Reads them for each subject (a site, an organisation,
 * the signed-in user) and keeps them in signals, so templates and `computed` update when a response arrives.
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

  /** Whether there has been a response for the current subject. It stays valid if a later read fails. */
  readonly isKnown = this.known.asReadonly();
  /** Whether the last read has failed. It is retried by itself. */
  readonly hasFailed = this.failed.asReadonly();

  /** Starts the reading; a second call does nothing. */
  init() {
    if (this.isStarted) return;
    this.isStarted = true;
    this.start();
  }

  ngOnDestroy() {
    this.subscriptions.unsubscribe();
    this.resetMapping();
  }

  /** Emits each time the reading has succeeded, and at once when it has already. */
  isInitializedObservable(): Observable<true> {
    return this.isInitialized.pipe(filter((isInitialized): isInitialized is true => isInitialized));
  }

  forceRefresh() {
    this.refresh.next();
  }

  /** Reads anew and emits once that has succeeded. */
  forceRefreshObservable(): Observable<true> {
    return defer(() => {
      this.forceRefresh();
      return this.isInitializedObservable().pipe(first());
    });
  }

  abstract resetMapping(): void;

  /** Emits, for each change of subject, whether there is one. */
  protected abstract followSubject(): Observable<boolean>;
  protected abstract read(): Observable<T>;
  /** Replaces what was known. */
  protected abstract fill(reply: T): void;

  protected start() {
    this.subscriptions.add(
      combineLatest([this.followSubject().pipe(tap(() => this.known.set(false))), this.refresh])
        .pipe(
          switchMap(([hasSubject]) => {
            this.isInitialized.next(false);
            this.failed.set(false);
            return hasSubject ? this.readOrNothing() : of(undefined);
          }),
        )
        .subscribe(reply => {
          if (!reply) return this.resetMapping();
          this.known.set(true);
          this.isInitialized.next(true);
        }),
    );
  }

  /** Retries after a failure. What is known of the subject stays: an open page would lose fields, and the text typed into them. */
  private readOrNothing(): Observable<T | undefined> {
    return defer(() => this.read()).pipe(
      throwIfEmpty(() => new Error('The request was refused')),
      // what can't be made sense of is a failure too
      tap(reply => {
        this.fill(reply);
        this.failed.set(false);
      }),
      catchError((error: unknown) => {
        this.logger.error(`Failed to read what is allowed: ${describeError(error)}`);
        this.failed.set(true);
        const nextAttempt = timer(RestDatasource.defaultPeriodMs).pipe(
          switchMap(() => RestDatasource.appIsPaused),
          first(isPaused => !isPaused),
          switchMap(() => this.readOrNothing()),
        );
        return this.known() ? nextAttempt : concat(of(undefined), nextAttempt);
      }),
    );
  }
}
