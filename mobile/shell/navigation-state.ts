import { inject } from '@angular/core';
import { Router } from '@angular/router';

/** Returns the state that the previous page passed with the navigation. Call it while the page is being created. */
export function injectNavigationState<State extends object>(): Partial<State> {
  return (inject(Router).currentNavigation()?.extras.state ?? {}) as Partial<State>;
}
