import { NavigationStart, Router } from '@angular/router';
import { EMPTY, filter, Observable, share, switchMap } from 'rxjs';

import { isNavigationOver } from './navigation-outcome';

const DELAY_MS = 250;

/** While it has subscribers, shows a moving bar at the top of the screen. The bar appears after a delay. */
export const openingBar = new Observable<never>(() => {
  const { classList } = document.body;
  const delay = setTimeout(() => classList.add('opens-page'), DELAY_MS);
  return () => {
    clearTimeout(delay);
    // only if necessary, because browsers update the styles of the page even if the class is missing
    if (classList.contains('opens-page')) classList.remove('opens-page');
  };
}).pipe(share());

/** Shows the bar while the next page waits for the network. */
export function showSlowNavigations(router: Router) {
  router.events
    .pipe(
      filter(event => event instanceof NavigationStart || isNavigationOver(event)),
      switchMap(event => (event instanceof NavigationStart ? openingBar : EMPTY)),
    )
    .subscribe();
}
