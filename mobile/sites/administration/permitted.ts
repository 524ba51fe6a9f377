import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, Router } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { first, map } from 'rxjs';

/** Keeps a page that a link leads to from whoever may not do what it is for. */
export function permitted(permission: ApiSitePermission): CanActivateFn {
  return (_route: ActivatedRouteSnapshot) => {
    const permissionsService = inject(PermissionsService);
    const router = inject(Router);
    const siteId = inject(SelectedSiteService).getSelectedId();
    permissionsService.init();
    return permissionsService.getPermissionsObservable().pipe(
      first(),
      map(() => permissionsService.has(permission) || router.parseUrl(sitePath(siteId, 'administration'))),
    );
  };
}
