import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { first, map } from 'rxjs';

/**
 * Redirects users without the permission to another page of the site. Waits for the permissions, so its routes are listed with
 * `openAtOnce`.
 */
export function permitted(permission: ApiSitePermission, ...otherwise: string[]): CanActivateFn {
  return () => {
    const permissionsService = inject(PermissionsService);
    const other = inject(Router).parseUrl(injectSitePath(...otherwise));
    const decide = () => permissionsService.has(permission) || other;
    permissionsService.init();
    return permissionsService.isKnown()
      ? decide()
      : permissionsService.getPermissionsObservable().pipe(first(), map(decide));
  };
}
