import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, from, mergeMap, Observable } from 'rxjs';

const PAUSE_MS = 50;
/** Where people go first: the home of a site, the areas behind its tabs, their lists, and what is in a list. And the way out, which is open without a connection, too. */
const LIKELY =
  /^(site|home|tabs|alerts-list|inventory|device-list|device-details\/:id|device-stack-details\/:id|topology|clients|client-list|network|network-list|policies|policy-list|system-health|sign-out|login)$/;

/** Loads the code of the likely next screens one by one while the phone has nothing else to do, so that no tap waits for it. */
@Injectable({ providedIn: 'root' })
export class LikelyScreensAhead implements PreloadingStrategy {
  private isIdle: Promise<unknown> = Promise.resolve();

  preload({ path }: Route, load: () => Observable<unknown>) {
    if (!LIKELY.test(path ?? '')) return EMPTY;
    this.isIdle = this.isIdle.then(untilIdle);
    return from(this.isIdle).pipe(
      mergeMap(load),
      // the failure is reported when somebody opens the screen, which loads it again
      catchError(() => EMPTY),
    );
  }
}

/** Not every phone's browser tells of it. */
const untilIdle = () =>
  new Promise<unknown>(resolve =>
    'requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, PAUSE_MS),
  );
