import { Event, NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { first, map, Observable } from 'rxjs';

/** Emits once, when the current navigation ends: `true` if it succeeded. */
export function getNavigationOutcome(router: Router): Observable<boolean> {
  return router.events.pipe(
    first(isNavigationOver),
    map(event => event instanceof NavigationEnd),
  );
}

export function isNavigationOver(event: Event): boolean {
  return event instanceof NavigationEnd || event instanceof NavigationCancel || event instanceof NavigationError;
}

/** Whether the current navigation returns to a previous page. */
export function isGoingBack(router: Router, navController: NavController): boolean {
  return router.currentNavigation()?.trigger === 'popstate' || navController['direction'] === 'back';
}
