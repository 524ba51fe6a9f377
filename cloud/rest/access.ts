/** Endpoints for the capabilities of a site and the user's permissions. */
import { ApiCompatibilitySeverity, ApiGlobalCapability } from '@common/wire/access';
import { capabilitiesOf } from '../model/capabilities';
import { permissionsOf } from '../model/sites';
import type { Rest } from './rest';

export const MAX_DEVICES = 55;

export function access(rest: Rest): void {
  rest.account.get('capabilities', () => ({ capabilities: Object.values(ApiGlobalCapability) }));

  // The fields after the spread win, so maxDevicesNumber replaces any value of that name from
  // capabilitiesOf.
  rest.site.get('capabilities', ({ site, cloud }) => ({
    ...capabilitiesOf(site),
    maxDevicesNumber: MAX_DEVICES,
    siteCompatibilitySeverity: cloud.settings.isSiteCompatible
      ? ApiCompatibilitySeverity.Compatible
      : ApiCompatibilitySeverity.Incompatible,
  }));

  // An account that isn't a member of the site gets an empty list, because permissionsOf finds no
  // role for it.
  rest.site.get('permissions', ({ site, account }) => ({
    permissions: permissionsOf(account, site).map(permission => ({ permission })),
  }));
}
