/** The member with exactly this value, or none: what an unknown word means is for the caller to decide. */
export function memberOf<T extends string>(words: Record<string, T>, value: unknown): T | undefined {
  return Object.values(words).find(word => word === value);
}
