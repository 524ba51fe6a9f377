import { inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';

/**
 * Returns a function that checks a permission of the user. Create it in a property initialiser of the page class:
 * `protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);`. Call the function in the
 * template, because permissions can arrive after the page has opened.
 */
export function injectPermission(permission: ApiSitePermission): () => boolean {
  const permissionsService = inject(PermissionsService);
  return () => permissionsService.has(permission);
}
