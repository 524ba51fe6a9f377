import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { NotificationDisplayService, READ_FAILED_MESSAGE } from '@common/backend/notification-display.service';
import { ApiSitePermission } from '@common/wire/access';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { first, map, of, timeout } from 'rxjs';

const PERMISSIONS_TIMEOUT_MS = 30_000;

/**
 * Guard that redirects users without the permission to another page of the site. If the permissions are still loading,
 * the guard waits for them. To show a skeleton in the meantime, wrap the route in `openAtOnce`.
 */
export function permitted(permission: ApiSitePermission, ...otherwise: string[]): CanActivateFn {
  return () => {
    const permissionsService = inject(PermissionsService);
    const notificationDisplayService = inject(NotificationDisplayService);
    const other = inject(Router).parseUrl(injectSitePath(...otherwise));
    const decide = () => permissionsService.has(permission) || other;
    const handleTimeout = () => {
      notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
      return of(other);
    };
    permissionsService.init();
    return permissionsService.isKnown()
      ? decide()
      : permissionsService
          .getPermissionsObservable()
          .pipe(first(), map(decide), timeout({ first: PERMISSIONS_TIMEOUT_MS, with: handleTimeout }));
  };
}
