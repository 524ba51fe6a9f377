/** Whether two values of a selection are the same choice: records are read anew, so these are told by their `id`. */
export function isSameEntity(a: unknown, b: unknown): boolean {
  return (a ?? undefined) === (b ?? undefined) || (isRecord(a) && isRecord(b) && a.id === b.id);
}

function isRecord(value: unknown): value is { id?: unknown } {
  return typeof value === 'object' && value !== null;
}
