import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { first, map } from 'rxjs';

/** Keeps a page that a link leads to from whoever may not do what it is for: they get to see another one of the site. */
export function permitted(permission: ApiSitePermission, ...otherwise: string[]): CanActivateFn {
  return () => {
    const permissionsService = inject(PermissionsService);
    const other = inject(Router).parseUrl(injectSitePath(...otherwise));
    permissionsService.init();
    return permissionsService.getPermissionsObservable().pipe(
      first(),
      map(() => permissionsService.has(permission) || other),
    );
  };
}
