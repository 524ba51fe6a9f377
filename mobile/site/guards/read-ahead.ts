import { inject, ProviderToken } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { RestDatasource } from '@common/backend/rest.datasource';
import { takeUntil } from 'rxjs';

import { getNavigationOutcome } from '../navigation-outcome';
import { SiteInjectorHolder } from '../site-injector-holder';

/** What a page of the site shows is on its way before the page is. One that is limited to something asks for that itself. */
export function readAhead<T>(type: ProviderToken<RestDatasource<T>>): CanActivateFn {
  return () => {
    const router = inject(Router);
    if (!router.currentNavigation()?.extras.state) readOnTheWay(router, inject(SiteInjectorHolder).injector.get(type));
    return true;
  };
}

/** Until the navigation has ended. After a failure the page reads by itself, and hears of it. */
export function readOnTheWay<T>(router: Router, datasource: RestDatasource<T>) {
  const reading = datasource.getPeriodically().pipe(takeUntil(datasource.getReadFailedObservable())).subscribe();
  getNavigationOutcome(router).subscribe(() => reading.unsubscribe());
}
