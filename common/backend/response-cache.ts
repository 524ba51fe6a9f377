import { BehaviorSubject, EMPTY, first, Observable, switchMap, takeUntil, timer } from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { ReadOptions } from './request-options';

/** Caches the latest response of each query of a resource, until it expires. */
export class ResponseCache<T> {
  private readonly entries = new Map<string, BehaviorSubject<T | undefined>>();

  constructor(
    private readonly expirationMs: number,
    private readonly destroyed: Observable<void>,
  ) {}

  /** Returns a subject with the cached response of a query. Its value is undefined while no response is cached. */
  get(options?: ReadOptions): BehaviorSubject<T | undefined> {
    const key = cacheKey(options);
    let entry = this.entries.get(key);
    if (!entry) {
      this.entries.set(key, (entry = new BehaviorSubject<T | undefined>(undefined)));
      this.expire(entry);
    }
    return entry;
  }

  clear() {
    for (const entry of this.entries.values()) entry.next(undefined);
  }

  /** Clears the value if no new response arrives in time, but never while the application is in the background. */
  private expire(entry: BehaviorSubject<T | undefined>) {
    entry
      .pipe(
        switchMap(value =>
          value === undefined
            ? EMPTY
            : timer(this.expirationMs).pipe(switchMap(() => appIsPaused.pipe(first(paused => !paused)))),
        ),
        takeUntil(this.destroyed),
      )
      .subscribe(() => entry.value !== undefined && entry.next(undefined));
  }
}

/** Identifies a query. Requests with the same key share a cached response. */
export const cacheKey = (options: ReadOptions = {}) =>
  JSON.stringify({
    subPath: options.subPath ?? '',
    siteId: options.siteId ?? '',
    params: options.params,
    customerId: options.customerId,
    domainId: options.domainId,
  });
