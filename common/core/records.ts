import { EnumBase } from './enum-base';

/** Whether two JSON values say the same; a key without value says nothing. */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isObject(a) || !isObject(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  return [...new Set([...Object.keys(a), ...Object.keys(b)])].every(key => deepEqual(a[key], b[key]));
}

/** The same from JSON without the keys that hold null: the service means by it that it has nothing to tell. */
export function withoutNulls<T>(value: T): T {
  if (Array.isArray(value)) return value.filter(one => one !== null).map(withoutNulls) as T;
  if (!isObject(value)) return value;
  const present = Object.entries(value).filter(([, part]) => part !== null);
  return Object.fromEntries(present.map(([key, part]) => [key, withoutNulls(part)])) as T;
}

/** A copy to edit, which shares nothing with its original but the members of enumerations. */
export function deepClone<T>(original: T): T {
  return cloneOf(original, new Map()) as T;
}

/** What two parts hold together they hold together in the copy too. */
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

/** What is made of a value that a reply may lack. */
export function ifPresent<T, R>(value: T | null | undefined, make: (value: T) => R): R | undefined {
  return value === null || value === undefined ? undefined : make(value);
}
