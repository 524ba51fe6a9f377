import { deepEqual } from '@common/core/records';
import { SECRETS } from '@common/wire/secrets';

import { RecordGoneError } from './record-gone-error';

type JsonRecord = Record<string, unknown>;

/**
 * Keys that are one setting: they go out as the service holds them all, or as this person has them all. Some say by their `kind`
 * what their `parts` mean: as long as nobody changes the kind, what two people change in the parts is laid together.
 *
 * A key that replies lack once it is emptied goes with one that they always have. By itself it would read as a secret that the
 * service keeps, and what somebody has emptied would come back with the next save.
 */
export type AtomicKeys = readonly string[] | { readonly kind: readonly string[]; readonly parts: readonly string[] };
type Settings = readonly AtomicKeys[];

/** What tells the entries of a list apart: the first of these that all of them have, each its own. */
const IDENTITY_KEYS = ['id', 'macAddress', 'portNumber', 'trunkNumber', 'deviceId', 'networkId'];

/**
 * The body of a write: what a person changed, laid on the record as the service holds it now, so that what others changed
 * meanwhile stays. `before` and `after` are what the model sends without and with the change.
 */
export function mergeChanges(stored: unknown, before: unknown, after: unknown, settings: Settings = []): unknown {
  if (isRecord(stored) && isRecord(after)) return mergeRecord(stored, isRecord(before) ? before : {}, after, settings);
  if (Array.isArray(stored) && Array.isArray(before) && Array.isArray(after))
    return mergeList(stored, before, after, settings);
  return stored !== undefined && deepEqual(before, after) ? stored : omitHiddenSecrets(stored, before, after);
}

/**
 * Whether what a person changed stands in the record as the service holds it now, whatever else has changed there. `before` and
 * `after` are what the model sends without and with the change.
 */
export function includesChanges(stored: unknown, before: unknown, after: unknown): boolean {
  if (deepEqual(before, after)) return true;
  if (isRecord(stored) && isRecord(after)) {
    const read = isRecord(before) ? before : {};
    const changed = Object.keys({ ...read, ...after }).filter(key => !deepEqual(read[key], after[key]));
    // the service may fill in what was cleared, or keep it: what was given a value tells more
    const sent = changed.filter(key => (after[key] ?? undefined) !== undefined);
    // a new secret has come with the rest
    const told = sent.filter(
      key => !SECRETS.includes(key) && !deepEqual(withoutSecrets(read[key]), withoutSecrets(after[key])),
    );
    const telling = [told, sent, changed].find(keys => keys.length) ?? [];
    return telling.every(key => includesChanges(stored[key], read[key], after[key]));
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

  const [now, read, own] = [stored, before, after].map(list => indexByIdentity(list, key));
  const added = [...now].filter(([name]) => !read.has(name));
  const isThere = ([name, entry]: [unknown, unknown]) =>
    read.has(name)
      ? includesChanges(now.get(name), read.get(name), entry)
      : added.some(([, one]) => includesChanges(one, undefined, entry));
  const orderIn = (list: typeof now) => [...list.keys()].filter(name => [now, read, own].every(one => one.has(name)));
  const isMoved = !deepEqual(orderIn(read), orderIn(own));
  return (
    [...own].every(isThere) &&
    [...read.keys()].every(name => own.has(name) || !now.has(name)) &&
    (!isMoved || deepEqual(orderIn(now), orderIn(own)))
  );
}

function withoutSecrets(value: unknown): unknown {
  return isRecord(value)
    ? Object.fromEntries(
        Object.entries(value).map(([key, part]) => [key, SECRETS.includes(key) ? undefined : withoutSecrets(part)]),
      )
    : value;
}

/** A reply can lack what is off or empty. */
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
      const laid = parts.map(key => [key, mergePart(stored[key], before[key], after[key], body[key])] as const);
      if (!laid.some(([key, part]) => isEmptiedByMerge(part, stored[key], after[key]))) {
        Object.assign(body, Object.fromEntries(laid));
        continue;
      }
    }
    // what a form proposes counts where the service holds nothing yet
    const isOwn =
      keys.some(key => !deepEqual(before[key], after[key])) ||
      keys.every(key => (stored[key] ?? undefined) === undefined);
    for (const key of keys) body[key] = isOwn ? takeUserValue(stored[key], before[key], after[key]) : stored[key];
  }
  return body;
}

/** With what only the service says of it: others may have added that. */
function mergePart(stored: unknown, before: unknown, after: unknown, laid: unknown) {
  if (!isRecord(stored)) return laid;
  const isKnown = (key: string) => [before, after].some(one => isRecord(one) && key in one);
  return {
    ...Object.fromEntries(Object.entries(stored).filter(([key]) => !isKnown(key))),
    ...(laid as JsonRecord | undefined),
  };
}

/** Two people who each take something out of a list have not chosen that nothing is left. */
function isEmptiedByMerge(laid: unknown, stored: unknown, own: unknown): boolean {
  if (Array.isArray(laid)) return !laid.length && [stored, own].every(list => Array.isArray(list) && list.length);
  return (
    isRecord(laid) &&
    isRecord(stored) &&
    isRecord(own) &&
    Object.keys(laid).some(key => isEmptiedByMerge(laid[key], stored[key], own[key]))
  );
}

/** As this person has it. Entries that only others have stay; without one that they have removed it makes no sense any more. */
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

  const [now, read, own] = [stored, before, after].map(list => indexByIdentity(list, key));
  const isKept = (name: unknown) => now.has(name) && own.has(name);
  const isLost = (name: unknown) => read.has(name) && !now.has(name) && !deepEqual(read.get(name), own.get(name));
  if ([...own.keys()].some(isLost)) throw new RecordGoneError('Somebody has removed what was changed');
  const orderIn = (list: typeof now) => [...list.keys()].filter(name => read.has(name) && isKept(name));
  const isMoved = !deepEqual(orderIn(read), orderIn(own));
  const names = isMoved ? mergeOrder(own.keys(), now.keys()) : mergeOrder(now.keys(), own.keys());
  return names
    .filter(name => isKept(name) || !read.has(name))
    .map(name => mergeChanges(now.get(name), read.get(name), own.get(name), settings));
}

function findIdentityKey(...lists: unknown[][]) {
  return IDENTITY_KEYS.find(name => lists.every(list => isIdentifiedBy(name, list)));
}

/** A new entry has no name yet: it is like no other. */
function indexByIdentity(list: unknown[], key: string) {
  return new Map(list.map(entry => [identityOf(entry, key) ?? entry, entry]));
}

function isIdentifiedBy(key: string, list: unknown[]) {
  const names = new Set(list.map(entry => identityOf(entry, key)));
  return names.size === list.length && !names.has(undefined);
}

/** A plain value is its own name. */
function identityOf(entry: unknown, key: string) {
  if (!isRecord(entry)) return entry;
  return entry[key] === '' ? undefined : entry[key];
}

/** What only `others` have comes behind the one that it follows there. */
function mergeOrder(names: Iterable<unknown>, others: Iterable<unknown>) {
  const all = [...names];
  let place = 0;
  for (const name of others) {
    if (all.includes(name)) place = all.indexOf(name);
    else all.splice(place, 0, name);
    place++;
  }
  return all;
}

/** A secret that no reply tells reads as an empty text. Sent like that, it would be lost. */
function omitHiddenSecrets(stored: unknown, before: unknown, after: unknown): unknown {
  if (stored === undefined && before === '' && after === '') return undefined;
  if (!isRecord(after)) return after;
  const [told, read] = [stored, before].map(value => (isRecord(value) ? value : {}));
  return Object.fromEntries(
    Object.entries(after).map(([key, value]) => [key, omitHiddenSecrets(told[key], read[key], value)]),
  );
}

function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
