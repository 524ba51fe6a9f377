import { inject, ProviderToken } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { RestDatasource } from '@common/backend/rest.datasource';
import { getNavigationOutcome } from '@mobile/shell/navigation-outcome';
import { takeUntil } from 'rxjs';

import { SiteInjectorHolder } from '../site-injector-holder';

/**
 * Guard that requests the data of a page before the page is created. Does nothing if the navigation has a `state`,
 * because the page then requests only a part of the data.
 */
export function prefetchGuard<T>(type: ProviderToken<RestDatasource<T>>): CanActivateFn {
  return () => {
    const router = inject(Router);
    if (!router.currentNavigation()?.extras.state) prefetch(router, inject(SiteInjectorHolder).injector.get(type));
    return true;
  };
}

/**
 * Polls the data until the navigation ends and the page itself polls. Stops after a failure, so that the page tries
 * again and can show the error.
 */
export function prefetch<T>(router: Router, datasource: RestDatasource<T>) {
  const reading = datasource.getPeriodically().pipe(takeUntil(datasource.getReadFailedObservable())).subscribe();
  getNavigationOutcome(router).subscribe(() => reading.unsubscribe());
}
