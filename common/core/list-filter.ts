type Predicate<T> = (item: T) => boolean;

/** A filter for a list, and the label that is shown above the filtered list. */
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
