import { isDeepStrictEqual } from 'node:util';
import type { ApiSitePermission } from '@common/wire/access';
import { permissionsOf } from '../model/sites';
import { forbidden } from '../refusal';
import type { SiteCall } from './rest';

type Settings = Record<string, unknown>;

/**
 * For a record that one right lets a person change as a whole, and others in part: whatever else is sent must be as it is
 * stored. `parts` names the keys that go with each right.
 */
export function checkPartialRights(
  { account, site }: SiteCall,
  whole: ApiSitePermission,
  parts: Partial<Record<ApiSitePermission, readonly string[]>>,
  stored: object,
  sent: object,
): void {
  const held = permissionsOf(account, site);
  if (held.includes(whole)) return;
  const own = (Object.keys(parts) as ApiSitePermission[]).filter(right => held.includes(right));
  const mayChange = new Set(own.flatMap(right => parts[right]!));
  const [before, after] = [stored, sent].map(value => JSON.parse(JSON.stringify(value)) as Settings);
  // what nobody has set yet is proposed by the form
  const foreign = Object.keys(before).filter(
    key => !mayChange.has(key) && key in after && !isDeepStrictEqual(before[key], after[key]),
  );
  if (!own.length || foreign.length) throw forbidden(`${account.email} may not change ${foreign.join(', ') || 'this'}`);
}
