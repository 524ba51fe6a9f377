import { inject, Injectable, OnDestroy } from '@angular/core';
import { NeverArrivedError } from '@common/backend/foreign-answer';
import { hasLostAnswer } from '@common/backend/lost-answer';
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
 * Base of what says which actions and features are offered. It is read for each subject (a site, an organisation, a
 * person signed in) and again whenever asked for; screens wait until it is known.
 */
@Injectable()
export abstract class AccessServiceBase<T> implements OnDestroy {
  protected readonly logger = inject(Logger);
  protected readonly subscriptions = new Subscription();
  protected readonly isInitialized = new BehaviorSubject(false);
  private readonly refresh = new BehaviorSubject<void>(undefined);
  private isStarted = false;
  private isKnown = false;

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

  /** For what is decided once: emits as soon as it is known what holds for the subject, at once also while that is read anew. */
  whenKnown(): Observable<true> {
    return defer(() => (this.isKnown ? of(true as const) : this.isInitializedObservable().pipe(first())));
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
  protected abstract fill(reply: T): void;

  protected start() {
    this.subscriptions.add(
      combineLatest([this.followSubject().pipe(tap(() => (this.isKnown = false))), this.refresh])
        .pipe(
          switchMap(([hasSubject]) => {
            this.isInitialized.next(false);
            return hasSubject ? this.readOrNothing() : of(undefined);
          }),
        )
        .subscribe(reply => {
          this.isKnown = !!reply;
          if (reply) this.isInitialized.next(true);
          else this.resetMapping();
        }),
    );
  }

  /** A failure leaves nothing known, unless the service is silent, and another attempt follows. */
  private readOrNothing(): Observable<T | undefined> {
    return defer(() => this.read()).pipe(
      // a refused reading ends without a value
      throwIfEmpty(),
      // what can't be made sense of is a failure too
      tap(reply => {
        this.resetMapping();
        this.fill(reply);
      }),
      catchError((error: unknown) => {
        this.logger.error(`Failed to read what is allowed: ${describeError(error)}`);
        const nextAttempt = timer(RestDatasource.defaultPeriodMs).pipe(
          switchMap(() => RestDatasource.appIsPaused),
          first(isPaused => !isPaused),
          switchMap(() => this.readOrNothing()),
        );
        const isSilent = hasLostAnswer(error) || error instanceof NeverArrivedError;
        return this.isKnown && isSilent ? nextAttempt : concat(of(undefined), nextAttempt);
      }),
    );
  }
}
