import { deepClone, deepEqual } from '@common/core/records';

/** An object that repositories can send. The request body is the result of `prepareData`, or else the object itself. */
export interface Sendable {
  id?: string;
  prepareData?: () => unknown;
}

/**
 * The request body of each copy without the user's changes. It is a function, because saving a copy also changes the
 * baseline of the copies made from it.
 */
const originalBodies = new WeakMap<Sendable, () => unknown>();

/**
 * Returns a copy for the user to edit. Its repository merges only the user's changes into the current server record:
 *
 *     const copy = copyToEdit(device);
 *     copy.config.name = name;
 *     this.inventoryDatasource.typedUpdate(copy).subscribe(...);
 *
 * The displayed record isn't modified: it changes when the response arrives. A copy of a copy includes the changes so far.
 */
export function copyToEdit<T extends Sendable>(record: T): T {
  // before cloning, because `prepareData` may create parts of the record lazily
  const body = bodyOf(record);
  const copy = deepClone(record);
  originalBodies.set(copy, () => originalBodyOf(record) ?? body);
  return copy;
}

/** Returns undefined if the entity wasn't made by `copyToEdit`. */
export function originalBodyOf(entity?: Sendable): unknown {
  return entity && originalBodies.get(entity)?.();
}

/** Whether the copy has unsaved changes. */
export function isChanged(copy: Sendable) {
  return !deepEqual(bodyOf(copy), originalBodyOf(copy));
}

/** Makes the saved body the new baseline: only later edits count as changes. */
export function markAsSaved(copy: Sendable, body: unknown) {
  originalBodies.set(copy, () => body);
}

/**
 * Returns the request body as a deep copy, because the entity can change while the request waits. Keeps keys without a
 * value: the merge then includes the values that other users have set for them.
 */
export function bodyOf(entity?: Sendable): unknown {
  return deepClone(entity?.prepareData?.() ?? entity ?? {});
}
