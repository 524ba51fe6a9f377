import { inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';

/**
 * Returns a function that checks a permission of the user. For a field:
 * `protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);`
 * Call it in the template: permissions can arrive after the page has opened.
 */
export function injectPermission(permission: ApiSitePermission): () => boolean {
  const permissionsService = inject(PermissionsService);
  return () => permissionsService.has(permission);
}
