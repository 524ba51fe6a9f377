import { isDeepStrictEqual } from 'node:util';
import type { ApiSitePermission } from '@common/wire/access';
import { permissionsOf } from '../model/sites';
import { forbidden } from '../http-error';
import type { SiteCall } from './rest';

type Settings = Record<string, unknown>;

/**
 * Checks a write by a user who may change only parts of a record: all other settings must equal the stored ones.
 * `parts` maps each permission to the settings that it allows the user to change.
 */
export function checkPartialPermissions(
  { account, site }: SiteCall,
  whole: ApiSitePermission,
  parts: Partial<Record<ApiSitePermission, readonly string[]>>,
  stored: object,
  sent: object,
): void {
  const permissions = permissionsOf(account, site);
  if (permissions.includes(whole)) return;
  const granted = (Object.keys(parts) as ApiSitePermission[]).filter(permission => permissions.includes(permission));
  const allowedKeys = new Set(granted.flatMap(permission => parts[permission]!));
  const [before, after] = [stored, sent].map(value => JSON.parse(JSON.stringify(value)) as Settings);
  // compare only the stored settings, because forms also send the defaults of settings that were never set
  const forbiddenKeys = Object.keys(before).filter(
    key => !allowedKeys.has(key) && key in after && !isDeepStrictEqual(before[key], after[key]),
  );
  if (!granted.length || forbiddenKeys.length)
    throw forbidden(`${account.email} may not change ${forbiddenKeys.join(', ') || 'this'}`);
}
