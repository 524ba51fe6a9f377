/** Whether two JSON values say the same; a key without value says nothing. */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isObject(a) || !isObject(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  return [...new Set([...Object.keys(a), ...Object.keys(b)])].every(key => deepEqual(a[key], b[key]));
}

/**
 * A copy of a reply with a newer body over it: objects are merged by key, lists replaced whole, and what the body leaves
 * out keeps its value.
 */
export function mergeRecord<T extends object>(record: T, body: object): T {
  const merged = structuredClone(record) as Record<string, unknown>;
  for (const [key, value] of Object.entries(body)) {
    const former = merged[key];
    const isNode = isObject(value) && isObject(former) && !Array.isArray(value) && !Array.isArray(former);
    if (value !== undefined) merged[key] = isNode ? mergeRecord(former, value) : structuredClone(value);
  }
  return merged as T;
}

function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

/** What is made of a value that a reply may lack. */
export function ifPresent<T, R>(value: T | null | undefined, make: (value: T) => R): R | undefined {
  return value === null || value === undefined ? undefined : make(value);
}
