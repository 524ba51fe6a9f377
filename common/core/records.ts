import { EnumBase } from './enum-base';

/** Compares two JSON values. A missing key equals a key with the value `undefined`. */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isObject(a) || !isObject(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  return [...new Set([...Object.keys(a), ...Object.keys(b)])].every(key => deepEqual(a[key], b[key]));
}

/** Returns a copy of a JSON value without its `null` values. The service sends `null` for missing data. */
export function withoutNulls<T>(value: T): T {
  if (Array.isArray(value)) return value.filter(one => one !== null).map(withoutNulls) as T;
  if (!isObject(value)) return value;
  const present = Object.entries(value).filter(([, part]) => part !== null);
  return Object.fromEntries(present.map(([key, part]) => [key, withoutNulls(part)])) as T;
}

/** Returns a deep copy to edit. Only enum members are shared with the original. */
export function deepClone<T>(original: T): T {
  return cloneOf(original, new Map()) as T;
}

/** Copies each object once: if two properties refer to the same object, they refer to the same copy afterwards. */
function cloneOf(original: unknown, copies: Map<unknown, unknown>): unknown {
  if (!isObject(original) || original instanceof EnumBase) return original;
  const known = copies.get(original);
  if (known) return known;
  const keep = <C>(copy: C) => (copies.set(original, copy), copy);
  if (original instanceof Date) return keep(new Date(original));
  if (original instanceof Map) {
    const copy = keep(new Map<unknown, unknown>());
    for (const [key, value] of original) copy.set(key, cloneOf(value, copies));
    return copy;
  }
  if (original instanceof Set) {
    const copy = keep(new Set<unknown>());
    for (const value of original) copy.add(cloneOf(value, copies));
    return copy;
  }
  const copy = keep(
    Array.isArray(original) ? [] : (Object.create(Object.getPrototypeOf(original) as object) as object),
  ) as Record<string, unknown>;
  for (const [key, value] of Object.entries(original)) copy[key] = cloneOf(value, copies);
  return copy;
}

function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

/** Returns undefined if the value is missing, else the result of `make`. */
export function ifPresent<T, R>(value: T | null | undefined, make: (value: T) => R): R | undefined {
  return value === null || value === undefined ? undefined : make(value);
}
