import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { catchError, map, of } from 'rxjs';

/** Guard that redirects to the administration page if the site already has the maximum number of accounts. */
export const hasRoomForAccount: CanActivateFn = () => {
  const capabilitiesService = inject(CapabilitiesService);
  const administration = inject(Router).parseUrl(injectSitePath('administration'));
  return inject(AdministrationDatasource)
    .getOnceRecent()
    .pipe(
      map(container => container.getAdministration().accounts.length),
      map(count => count < capabilitiesService.maxUserAccountCount || administration),
      // open the page even if the accounts can't be loaded: the server checks the limit, too
      catchError(() => of(true)),
    );
};
