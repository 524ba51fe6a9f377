import { deepEqual } from '@common/core/records';
import { RecordGoneError } from './record-gone-error';

type JsonRecord = Record<string, unknown>;
type Together = readonly (readonly string[])[];

/** What tells the entries of a list apart: the first of these that all of them have, each its own. */
const NAMES = ['id', 'macAddress', 'portNumber', 'trunkNumber', 'deviceId', 'networkId'];

/**
 * The body of a write: what a person changed, laid on the record as the service holds it now, so that what others changed
 * meanwhile stays. `before` and `after` are what the model sends without and with the change.
 * The keys of a group in `together` go out as the service holds them all, or as this person has them all.
 */
export function layOn(stored: unknown, before: unknown, after: unknown, together: Together = []): unknown {
  if (isRecord(stored) && isRecord(after)) return layOnRecord(stored, isRecord(before) ? before : {}, after, together);
  if (Array.isArray(stored) && Array.isArray(before) && Array.isArray(after)) return layOnList(stored, before, after, together);
  return stored !== undefined && deepEqual(before, after) ? stored : withoutUntold(stored, before, after);
}

/**
 * Whether what a person changed stands in the record as the service holds it now, whatever else has changed there. `before` and
 * `after` are what the model sends without and with the change.
 */
export function isLaidOn(stored: unknown, before: unknown, after: unknown): boolean {
  if (deepEqual(before, after)) return true;
  if (isRecord(stored) && isRecord(after)) {
    const read = isRecord(before) ? before : {};
    const changed = Object.keys({ ...read, ...after }).filter(key => !deepEqual(read[key], after[key]));
    // where a change says nothing the service may choose, or keep what it has: what is said along with it tells more
    const sent = changed.filter(key => (after[key] ?? undefined) !== undefined);
    return (sent.length ? sent : changed).every(key => isLaidOn(stored[key], read[key], after[key]));
  }
  if (Array.isArray(stored) && Array.isArray(after)) return isListLaidOn(stored, Array.isArray(before) ? before : [], after);
  return deepEqual(stored, after) || (isNothing(stored) && isNothing(after));
}

function isListLaidOn(stored: unknown[], before: unknown[], after: unknown[]) {
  const key = findKey(stored, before);
  if (!key) return stored.length === after.length && after.every((entry, index) => isLaidOn(stored[index], undefined, entry));

  const [now, read, own] = [stored, before, after].map(list => byName(list, key));
  const added = [...now].filter(([name]) => !read.has(name));
  const isThere = ([name, entry]: [unknown, unknown]) =>
    read.has(name) ? isLaidOn(now.get(name), read.get(name), entry) : added.some(([, one]) => isLaidOn(one, undefined, entry));
  const orderIn = (list: typeof now) => [...list.keys()].filter(name => [now, read, own].every(one => one.has(name)));
  const isMoved = !deepEqual(orderIn(read), orderIn(own));
  return [...own].every(isThere) && [...read.keys()].every(name => own.has(name) || !now.has(name)) && (!isMoved || deepEqual(orderIn(now), orderIn(own)));
}

/** A reply can lack what is off or empty. */
function isNothing(value: unknown) {
  return !value || (Array.isArray(value) && !value.length);
}

function layOnRecord(stored: JsonRecord, before: JsonRecord, after: JsonRecord, together: Together) {
  const sent = Object.keys({ ...before, ...after });
  const body: JsonRecord = Object.fromEntries(sent.map(key => [key, layOn(stored[key], before[key], after[key], together)]));
  for (const group of together.filter(keys => keys.some(key => sent.includes(key)))) {
    // what a form proposes counts where the service holds nothing yet
    const isOwn = group.some(key => !deepEqual(before[key], after[key])) || group.every(key => (stored[key] ?? undefined) === undefined);
    for (const key of group) body[key] = isOwn ? withoutUntold(stored[key], before[key], after[key]) : stored[key];
  }
  return body;
}

function layOnList(stored: unknown[], before: unknown[], after: unknown[], together: Together) {
  const key = findKey(stored, before);
  if (!key) return deepEqual(before, after) ? stored : after;

  const [now, read, own] = [stored, before, after].map(list => byName(list, key));
  const isKept = (name: unknown) => now.has(name) && own.has(name);
  const isLost = (name: unknown) => read.has(name) && !now.has(name) && !deepEqual(read.get(name), own.get(name));
  if ([...own.keys()].some(isLost)) throw new RecordGoneError('Somebody has removed what was changed');
  const orderIn = (list: typeof now) => [...list.keys()].filter(name => read.has(name) && isKept(name));
  const isMoved = !deepEqual(orderIn(read), orderIn(own));
  const names = isMoved ? join(own.keys(), now.keys()) : join(now.keys(), own.keys());
  return names.filter(name => isKept(name) || !read.has(name)).map(name => layOn(now.get(name), read.get(name), own.get(name), together));
}

function findKey(...lists: unknown[][]) {
  return NAMES.find(name => lists.every(list => isToldApartBy(name, list)));
}

/** A new entry has no name yet: it is like no other. */
function byName(list: unknown[], key: string) {
  return new Map(list.map(entry => [nameOf(entry, key) ?? entry, entry]));
}

function isToldApartBy(key: string, list: unknown[]) {
  const names = new Set(list.map(entry => nameOf(entry, key)));
  return names.size === list.length && !names.has(undefined);
}

/** A plain value is its own name. */
function nameOf(entry: unknown, key: string) {
  return isRecord(entry) ? (entry[key] === '' ? undefined : entry[key]) : entry;
}

/** What only `others` have comes behind the one that it follows there. */
function join(names: Iterable<unknown>, others: Iterable<unknown>) {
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
function withoutUntold(stored: unknown, before: unknown, after: unknown): unknown {
  if (stored === undefined && before === '' && after === '') return undefined;
  if (!isRecord(after)) return after;
  const [told, read] = [stored, before].map(value => (isRecord(value) ? value : {}));
  return Object.fromEntries(Object.entries(after).map(([key, value]) => [key, withoutUntold(told[key], read[key], value)]));
}

function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
