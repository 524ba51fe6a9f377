/**
 * Returns the enum member with exactly this value. Returns undefined for an unknown value, which the caller has to
 * handle.
 */
export function memberOf<T extends string>(members: Record<string, T>, value: unknown): T | undefined {
  return Object.values(members).find(member => member === value);
}
