import {
  BehaviorSubject,
  combineLatest,
  defer,
  filter,
  interval,
  Observable,
  share,
  startWith,
  switchMap,
  tap,
  timer,
} from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { ReadOptions } from './request-options';
import { cacheKey, ResponseCache } from './response-cache';

interface PolledResource<T> {
  /** Reads the resource. Must not fail: an error would end the poll. */
  read(options?: ReadOptions): Observable<T | undefined>;
  /** Whether the URL can be built: polling waits until a site is selected. */
  hasUrl(options?: ReadOptions): boolean;
  periodMs(): number;
  isLowPriority(): boolean;
}

/**
 * Polls a resource. All subscribers to the same query share one request per period. Stops while the application is
 * paused.
 */
export class Poller<T> {
  private static lowPriorityFrom = 0;

  isSuspended = false;
  private readonly streams = new Map<string, Observable<T | undefined>>();
  /** The cache keys of the queries that are being polled. */
  private readonly polled = new Set<string>();
  private readonly refreshes = new BehaviorSubject<void>(undefined);

  constructor(
    private readonly resource: PolledResource<T>,
    private readonly cache: ResponseCache<T>,
  ) {}

  /** Low-priority resources aren't polled for `duration` milliseconds. */
  static delayLowPriority(duration: number) {
    this.lowPriorityFrom = performance.now() + duration;
  }

  /** Emits the cached response at once, then each new response. */
  poll(options?: ReadOptions): Observable<T | undefined> {
    const key = streamKey(options);
    let stream = this.streams.get(key);
    if (!stream) this.streams.set(key, (stream = this.createStream(options)));
    return stream;
  }

  isPolled(options?: ReadOptions) {
    return this.polled.has(cacheKey(options));
  }

  /** Cancels the running requests and reads again at once. */
  refresh() {
    this.refreshes.next();
  }

  private createStream(options?: ReadOptions): Observable<T | undefined> {
    const isRunning = () => !this.isSuspended && !appIsPaused.value && this.resource.hasUrl(options);
    const key = cacheKey(options);
    let isReading = false;
    let lastTick: number | undefined;
    const isDue = ([tick]: [number, ...unknown[]]) => {
      // let a pending read finish, even if it takes longer than a period: if each period restarted it, no response
      // would ever arrive on a slow network
      const isEarly = isReading && tick !== lastTick;
      lastTick = tick;
      return isRunning() && !isEarly;
    };
    return combineLatest([this.createTicks(), this.refreshes, appIsPaused]).pipe(
      tap({ subscribe: () => this.polled.add(key), finalize: () => this.polled.delete(key) }),
      filter(isDue),
      switchMap(() =>
        this.resource
          .read(options)
          .pipe(tap({ subscribe: () => (isReading = true), finalize: () => (isReading = false) })),
      ),
      share({ connector: () => this.cache.get(options), resetOnRefCountZero: true }),
      filter(isRunning),
    );
  }

  private createTicks(): Observable<number> {
    const periodMs = this.resource.periodMs();
    return this.resource.isLowPriority()
      ? defer(() => timer(Math.max(0, Poller.lowPriorityFrom - performance.now()), periodMs))
      : interval(periodMs).pipe(startWith(-1));
  }
}

const streamKey = (options: ReadOptions = {}) =>
  JSON.stringify({ ...JSON.parse(cacheKey(options)), ignoreNotFoundError: options.ignoreNotFoundError });
