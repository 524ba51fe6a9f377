import { deepEqual } from '@common/core/records';
import { SECRETS } from '@common/wire/secrets';

import { RecordDeletedError } from './record-deleted-error';

type JsonRecord = Record<string, unknown>;

/**
 * Keys that are merged as a unit, such as `['network', 'netmask']`: all their values come from the server record, or
 * all from the user.
 *
 * The second form is for a setting (the `kind`) that determines which other settings (the `parts`) apply, such as the
 * type of a schedule. If a user has changed the kind, the kind and the parts are merged as a unit. Otherwise, the
 * changes to the parts are merged one by one.
 *
 * If responses omit a key when it is empty, group the key with a key that is always present. Without the group, a save
 * would restore a value that another user has cleared: for a key that is missing in the server record, the merge sends
 * the value from the user's copy, because the key could be a secret, which the server never returns.
 */
export type AtomicKeys = readonly string[] | { readonly kind: readonly string[]; readonly parts: readonly string[] };
type Settings = readonly AtomicKeys[];

/** Keys that can identify list entries. The merge uses the first key that is present and unique in all entries. */
const IDENTITY_KEYS = ['id', 'macAddress', 'portNumber', 'trunkNumber', 'deviceId', 'networkId'];

/** Keys that responses can omit although the service has a value. The model then contains an empty text. */
const HIDDEN_KEYS = [...SECRETS, 'preSharedKey'];

/**
 * Returns the values that the model of a server record sends (`body`), except those that the model can't read: they stay
 * as stored.
 */
export function withModelValues(stored: unknown, body: unknown): unknown {
  if (body === undefined) return stored;
  if (Array.isArray(stored) && Array.isArray(body)) return withModelEntries(stored, body);
  if (!isRecord(body)) return body;
  const parts = isRecord(stored) ? stored : {};
  // the model contains an empty text instead of a hidden secret or of an IPv6 address. Only an empty name has a meaning
  const isUnread = (key: string) => body[key] === '' && (HIDDEN_KEYS.includes(key) || (!!parts[key] && key !== 'name'));
  // the model adds the default netmask to an address that it can't read
  if (isUnread('ipAddress') || isUnread('staticIpAddress')) return stored;
  return Object.fromEntries(
    Object.entries(body).map(([key, value]) => [key, isUnread(key) ? parts[key] : withModelValues(parts[key], value)]),
  );
}

function withModelEntries(stored: unknown[], body: unknown[]) {
  const key = findIdentityKey(stored, body);
  const ids = key ? stored.map(entry => identityOf(entry, key)) : [];
  // without common IDs, it is unknown which entries belong together: keep the longer list
  if (!key || body.some(entry => !ids.includes(identityOf(entry, key))))
    return body.length < stored.length ? stored : body;
  const entries = indexByIdentity(body, key);
  return stored.map((entry, index) => withModelValues(entry, entries.get(ids[index])));
}

/**
 * Three-way merge for a write: applies the user's changes to the current server record and keeps those of other users.
 * `before` and `after` are the request bodies without and with the user's changes.
 */
export function mergeChanges(stored: unknown, before: unknown, after: unknown, settings: Settings = []): unknown {
  if (isRecord(stored) && isRecord(after)) return mergeRecord(stored, isRecord(before) ? before : {}, after, settings);
  if (Array.isArray(stored) && Array.isArray(before) && Array.isArray(after))
    return mergeList(stored, before, after, settings);
  return stored !== undefined && deepEqual(before, after) ? stored : omitHiddenSecrets(stored, before, after);
}

/**
 * Whether the current server record contains the user's changes. Changes by other users don't matter. `before` and
 * `after` are the request bodies without and with the user's changes.
 */
export function includesChanges(stored: unknown, before: unknown, after: unknown): boolean {
  if (deepEqual(before, after)) return true;
  if (isRecord(stored) && isRecord(after)) {
    const previous = isRecord(before) ? before : {};
    const changed = Object.keys({ ...previous, ...after }).filter(
      // responses may omit the `kind` of a record
      key => !deepEqual(previous[key], after[key]) && (key !== 'kind' || key in stored),
    );
    // if possible, check only keys with a new value: if the user has cleared a key, the server may keep the old value
    // or set a default
    const sent = changed.filter(key => (after[key] ?? undefined) !== undefined);
    // check secrets only if nothing else was changed, because the server may not return them
    const comparable = sent.filter(
      key => !SECRETS.includes(key) && !deepEqual(withoutSecrets(previous[key]), withoutSecrets(after[key])),
    );
    const decisive = [comparable, sent, changed].find(keys => keys.length) ?? [];
    return decisive.every(key => includesChanges(stored[key], previous[key], after[key]));
  }
  if (Array.isArray(stored) && Array.isArray(after))
    return listIncludesChanges(stored, Array.isArray(before) ? before : [], after);
  return deepEqual(stored, after) || (isAbsentOrEmpty(stored) && isAbsentOrEmpty(after));
}

function listIncludesChanges(stored: unknown[], before: unknown[], after: unknown[]) {
  const key = findIdentityKey(stored, before);
  if (!key)
    return (
      stored.length === after.length && after.every((entry, index) => includesChanges(stored[index], undefined, entry))
    );

  const [storedEntries, entriesBefore, entriesAfter] = [stored, before, after].map(list => indexByIdentity(list, key));
  const added = [...storedEntries].filter(([id]) => !entriesBefore.has(id));
  const isSaved = ([id, entry]: [unknown, unknown]) =>
    entriesBefore.has(id)
      ? includesChanges(storedEntries.get(id), entriesBefore.get(id), entry)
      : added.some(([, one]) => includesChanges(one, undefined, entry));
  const orderIn = (list: typeof storedEntries) =>
    [...list.keys()].filter(id => [storedEntries, entriesBefore, entriesAfter].every(one => one.has(id)));
  const isMoved = !deepEqual(orderIn(entriesBefore), orderIn(entriesAfter));
  return (
    [...entriesAfter].every(isSaved) &&
    [...entriesBefore.keys()].every(id => entriesAfter.has(id) || !storedEntries.has(id)) &&
    (!isMoved || deepEqual(orderIn(storedEntries), orderIn(entriesAfter)))
  );
}

function withoutSecrets(value: unknown): unknown {
  return isRecord(value)
    ? Object.fromEntries(
        Object.entries(value).map(([key, part]) => [key, SECRETS.includes(key) ? undefined : withoutSecrets(part)]),
      )
    : value;
}

/** Treats `false`, 0 and empty values like missing ones, because responses may omit them. */
function isAbsentOrEmpty(value: unknown) {
  return !value || (Array.isArray(value) && !value.length);
}

function mergeRecord(stored: JsonRecord, before: JsonRecord, after: JsonRecord, settings: Settings) {
  const sent = Object.keys({ ...before, ...after });
  const body: JsonRecord = Object.fromEntries(
    sent.map(key => [key, mergeChanges(stored[key], before[key], after[key], settings)]),
  );
  for (const setting of settings) {
    const { kind, parts } = 'kind' in setting ? setting : { kind: setting, parts: [] };
    const keys = [...kind, ...parts];
    if (!keys.some(key => sent.includes(key))) continue;
    if (parts.length && kind.every(key => deepEqual(before[key], after[key]) && deepEqual(stored[key], before[key]))) {
      const merged = parts.map(key => [key, mergePart(stored[key], before[key], after[key], body[key])] as const);
      if (!merged.some(([key, part]) => isEmptiedByMerge(part, stored[key], after[key]))) {
        Object.assign(body, Object.fromEntries(merged));
        continue;
      }
    }
    const isUserValue =
      keys.some(key => !deepEqual(before[key], after[key])) ||
      // the server has no value for any of these keys: send the defaults of the form
      keys.every(key => (stored[key] ?? undefined) === undefined);
    for (const key of keys) body[key] = isUserValue ? takeUserValue(stored[key], before[key], after[key]) : stored[key];
  }
  return body;
}

/** Adds to `merged` the keys that only the server record has: another user may have added them. */
function mergePart(stored: unknown, before: unknown, after: unknown, merged: unknown) {
  if (!isRecord(stored)) return merged;
  const isKnown = (key: string) => [before, after].some(one => isRecord(one) && key in one);
  return {
    ...Object.fromEntries(Object.entries(stored).filter(([key]) => !isKnown(key))),
    ...(merged as JsonRecord | undefined),
  };
}

/**
 * Whether the merged value contains an empty list that is empty neither in the server record (`stored`) nor in the
 * user's copy (`own`). This happens if two users have each removed the entries that the other one kept.
 */
function isEmptiedByMerge(merged: unknown, stored: unknown, own: unknown): boolean {
  if (Array.isArray(merged)) return !merged.length && [stored, own].every(list => Array.isArray(list) && list.length);
  return (
    isRecord(merged) &&
    isRecord(stored) &&
    isRecord(own) &&
    Object.keys(merged).some(key => isEmptiedByMerge(merged[key], stored[key], own[key]))
  );
}

/**
 * Returns the user's value. If it is a list, adds the entries that other users have added. Fails if another user has
 * removed an entry that is still in the user's list.
 */
function takeUserValue(stored: unknown, before: unknown, after: unknown) {
  if (Array.isArray(stored) && Array.isArray(before) && Array.isArray(after) && after.some(isRecord)) {
    const key = findIdentityKey(stored, before);
    if (key)
      return mergeList(
        stored,
        before.map(entry => ({ [key]: identityOf(entry, key) })),
        after,
        [],
      );
  }
  return omitHiddenSecrets(stored, before, after);
}

function mergeList(stored: unknown[], before: unknown[], after: unknown[], settings: Settings) {
  const key = findIdentityKey(stored, before);
  if (!key) return deepEqual(before, after) ? stored : after;

  const [storedEntries, entriesBefore, entriesAfter] = [stored, before, after].map(list => indexByIdentity(list, key));
  const isKept = (id: unknown) => storedEntries.has(id) && entriesAfter.has(id);
  const isLost = (id: unknown) =>
    entriesBefore.has(id) && !storedEntries.has(id) && !deepEqual(entriesBefore.get(id), entriesAfter.get(id));
  if ([...entriesAfter.keys()].some(isLost)) throw new RecordDeletedError('The changed entry has been removed');
  const orderIn = (list: typeof storedEntries) => [...list.keys()].filter(id => entriesBefore.has(id) && isKept(id));
  const isMoved = !deepEqual(orderIn(entriesBefore), orderIn(entriesAfter));
  const ids = isMoved
    ? mergeOrder(entriesAfter.keys(), storedEntries.keys())
    : mergeOrder(storedEntries.keys(), entriesAfter.keys());
  return ids
    .filter(id => isKept(id) || !entriesBefore.has(id))
    .map(id => mergeChanges(storedEntries.get(id), entriesBefore.get(id), entriesAfter.get(id), settings));
}

function findIdentityKey(...lists: unknown[][]) {
  return IDENTITY_KEYS.find(name => lists.every(list => isIdentifiedBy(name, list)));
}

/** Maps the entries by their ID. A new entry has no ID yet, so the entry itself is its key. */
function indexByIdentity(list: unknown[], key: string) {
  return new Map(list.map(entry => [identityOf(entry, key) ?? entry, entry]));
}

function isIdentifiedBy(key: string, list: unknown[]) {
  const names = new Set(list.map(entry => identityOf(entry, key)));
  return names.size === list.length && !names.has(undefined);
}

/** Returns the ID of an entry. If the entry isn't an object, its value is the ID. */
function identityOf(entry: unknown, key: string) {
  if (!isRecord(entry)) return entry;
  return entry[key] === '' ? undefined : entry[key];
}

/**
 * Adds to `ids` the IDs that only `others` contains, each after the ID that precedes it in `others`. For example, `a,
 * c` and `a, b` become `a, b, c`.
 */
function mergeOrder(ids: Iterable<unknown>, others: Iterable<unknown>) {
  const all = [...ids];
  let index = 0;
  for (const id of others) {
    if (all.includes(id)) index = all.indexOf(id);
    else all.splice(index, 0, id);
    index++;
  }
  return all;
}

/**
 * Omits unchanged secrets that the server never returns: models store them as '', and sending that would erase them.
 */
function omitHiddenSecrets(stored: unknown, before: unknown, after: unknown): unknown {
  if (stored === undefined && before === '' && after === '') return undefined;
  if (!isRecord(after)) return after;
  const [storedParts, partsBefore] = [stored, before].map(value => (isRecord(value) ? value : {}));
  return Object.fromEntries(
    Object.entries(after).map(([key, value]) => [key, omitHiddenSecrets(storedParts[key], partsBefore[key], value)]),
  );
}

function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
