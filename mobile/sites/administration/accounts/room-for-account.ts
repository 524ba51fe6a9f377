import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { catchError, map, of } from 'rxjs';

/** Keeps users from filling in a form that a site with all its accounts would refuse. */
export const hasRoomForAccount: CanActivateFn = () => {
  const capabilitiesService = inject(CapabilitiesService);
  const administration = inject(Router).parseUrl(injectSitePath('administration'));
  return inject(AdministrationDatasource)
    .getOnceRecent()
    .pipe(
      map(container => container.getAdministration().accounts.length),
      map(count => count < capabilitiesService.maxUserAccountCount || administration),
      // the server checks it anyway
      catchError(() => of(true)),
    );
};
