import { inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';

/**
 * Whether the person may do something, for a field: `protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);`
 * The template asks each time that it is drawn, as permissions can arrive after a page that was opened by a link.
 */
export function injectPermission(permission: ApiSitePermission): () => boolean {
  const permissionsService = inject(PermissionsService);
  return () => permissionsService.has(permission);
}
