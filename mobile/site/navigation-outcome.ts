import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { first, map, Observable } from 'rxjs';

/** Once the navigation under way has ended: whether it has led to its address. */
export function getNavigationOutcome(router: Router): Observable<boolean> {
  return router.events.pipe(
    first(event => event instanceof NavigationEnd || event instanceof NavigationCancel || event instanceof NavigationError),
    map(event => event instanceof NavigationEnd),
  );
}
