import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, from, mergeMap, Observable } from 'rxjs';

const PAUSE_MS = 50;
/**
 * The screens that users open first: the home page of a site, the areas behind its tabs, their lists and the details.
 * Signing out is included because it must also work offline.
 */
const PRELOADED_PATHS =
  /^(site|home|tabs|alerts-list|inventory|device-list|device-details\/:id|device-stack-details\/:id|topology|clients|client-list|network|network-list|policies|policy-list|system-health|sign-out|login)$/;

/**
 * Preloads the code of the screens in `PRELOADED_PATHS` one by one while the phone is idle, so that no tap has to wait
 * for it.
 */
@Injectable({ providedIn: 'root' })
export class ScreenPreloader implements PreloadingStrategy {
  private isIdle: Promise<unknown> = Promise.resolve();

  preload({ path }: Route, load: () => Observable<unknown>) {
    if (!PRELOADED_PATHS.test(path ?? '')) return EMPTY;
    this.isIdle = this.isIdle.then(whenIdle);
    return from(this.isIdle).pipe(
      mergeMap(load),
      // ignore errors: the code is loaded again when the user opens the screen
      catchError(() => EMPTY),
    );
  }
}

/** Resolves when the browser is idle. In Safari, which has no `requestIdleCallback`, resolves after a short pause. */
const whenIdle = () =>
  new Promise<unknown>(resolve =>
    'requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, PAUSE_MS),
  );
