import { inject } from '@angular/core';
import { Router } from '@angular/router';

/** What the screen before handed over with the navigation. Known only while the page is being created. */
export function injectNavigationState<State extends object>(): Partial<State> {
  return (inject(Router).currentNavigation()?.extras.state ?? {}) as Partial<State>;
}
