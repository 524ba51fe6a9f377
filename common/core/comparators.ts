interface Comparable {
  compareTo(other: never): number;
}

interface Named {
  getName(): string;
}

export type Compare<T> = (a: T, b: T) => number;

export function compareNullsLast<T>(a: T | null | undefined, b: T | null | undefined, compare?: Compare<T>): number {
  if (isAbsent(a) || isAbsent(b)) return Number(isAbsent(a)) - Number(isAbsent(b));
  return compare?.(a, b) ?? 0;
}

/** Returns the result of the first comparison that isn't 0. */
export function compareChain(comparisons: (() => number)[]): number {
  for (const compare of comparisons) {
    const order = compare();
    if (order) return order;
  }
  return 0;
}

const natural = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });

/** Ignores case and compares numbers by value: "Port 2" comes before "port 10". */
export function naturalCompare(a: string, b: string): number {
  return natural.compare(a, b);
}

export function numericCompare(a: number, b: number): number {
  return a - b;
}

export function compareComparable<T extends Comparable>(a: T, b: T): number {
  return a.compareTo(b as never);
}

export function compareComparableNullsLast<T extends Comparable>(a?: T | null, b?: T | null): number {
  return compareNullsLast(a, b, compareComparable);
}

/** Sorts by name, entities without a name last. */
export function compareByName(a?: Named | null, b?: Named | null): number {
  return compareNullsLast(a?.getName() || undefined, b?.getName() || undefined, naturalCompare);
}

export function isAbsent(value: unknown): value is null | undefined {
  return value === null || value === undefined;
}

export function isPresent<T>(value: T): value is NonNullable<T> {
  return !isAbsent(value);
}
