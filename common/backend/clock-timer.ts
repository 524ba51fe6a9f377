import { defer, first, Observable, switchMap, timer } from 'rxjs';

import { appIsPaused } from './app-is-paused';

/**
 * Like `timer`, but also counts the time during which the phone sleeps. Use it to limit something that continues on the
 * server meanwhile.
 */
export function clockTimer(delayMs: number): Observable<unknown> {
  return defer(() => {
    const end = Date.now() + delayMs;
    // timers stand still while the phone sleeps, so start a new one when the application returns. `Math.min` limits the
    // delay if the phone's clock has been set back
    return appIsPaused.pipe(
      switchMap(() => timer(Math.min(delayMs, end - Date.now()))),
      first(),
    );
  });
}
