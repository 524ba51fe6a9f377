/** A change of a JSON value: either the new value or, for objects and lists, the changes of their parts. */
export type Change = { value: unknown } | { parts: [key: string, change: Change][] };

type Parts = Record<string, unknown>;

/** Returns the changes that turn `former` into `value`, or `undefined` if the two are equal. */
export function findChange(former: unknown, value: unknown): Change | undefined {
  if (former === value) return undefined;
  if (!hasParts(former) || !hasParts(value) || Array.isArray(former) !== Array.isArray(value)) return { value };
  const keys = Object.keys(value);
  if (keys.length !== Object.keys(former).length || !keys.every(key => Object.hasOwn(former, key))) return { value };
  const parts: [string, Change][] = [];
  for (const key of keys) {
    const change = findChange(former[key], value[key]);
    if (change) parts.push([key, change]);
  }
  return parts.length ? { parts } : undefined;
}

/**
 * Returns `former` with the change applied. Doesn't modify `former`: copies the changed parts and reuses the others.
 */
export function applyChange(former: unknown, change?: Change): unknown {
  if (!change) return former;
  if ('value' in change) return change.value;
  const value = (Array.isArray(former) ? former.slice() : Object.assign({}, former)) as Parts;
  for (const [key, part] of change.parts) value[key] = applyChange(value[key], part);
  return value;
}

const hasParts = (value: unknown): value is Parts => typeof value === 'object' && value !== null;
