import { inject, ProviderToken } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { RestDatasource } from '@common/backend/rest.datasource';
import { takeUntil } from 'rxjs';

import { getNavigationOutcome } from '../navigation-outcome';
import { SiteInjectorHolder } from '../site-injector-holder';

/** What a page of the site shows is on its way before the page is. After a failure the page reads by itself, and hears of it. */
export function readAhead<T>(type: ProviderToken<RestDatasource<T>>): CanActivateFn {
  return () => {
    const datasource = inject(SiteInjectorHolder).injector.get(type);
    const reading = datasource.getPeriodically().pipe(takeUntil(datasource.getReadFailedObservable())).subscribe();
    getNavigationOutcome(inject(Router)).subscribe(() => reading.unsubscribe());
    return true;
  };
}
