type Predicate<T> = (item: T) => boolean;

/** What a list is narrowed to, and the text above it that says so. */
export class ListFilter<T> {
  constructor(
    readonly filterFn: Predicate<T>,
    readonly label: string,
  ) {}

  static valueEqual<T, K extends keyof T>(field: K, value: T[K]): Predicate<T> {
    return item => item[field] === value;
  }

  static valueTrue<T>(field: keyof T): Predicate<T> {
    return item => !!item[field];
  }

  applyFilter(list: readonly T[]): T[] {
    return list.filter(this.filterFn);
  }
}
