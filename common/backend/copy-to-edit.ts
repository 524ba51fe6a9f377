import { deepClone, deepEqual } from '@common/core/records';

/** An object that repositories can send. The request body is the result of `prepareData`, or else the object itself. */
export interface Sendable {
  id?: string;
  prepareData?: () => unknown;
}

/**
 * Maps each copy to a function that returns its baseline: the request body without the user's changes. A function is
 * needed because the baseline can change: a copy of a copy uses the baseline of the first copy, which changes when the
 * first copy is saved.
 */
const originalBodies = new WeakMap<Sendable, () => unknown>();

/**
 * Returns a copy for the user to edit. Its repository merges only the user's changes into the current server record:
 *
 *     const copy = copyToEdit(device);
 *     copy.config.name = name;
 *     this.inventoryDatasource.typedUpdate(copy).subscribe(...);
 *
 * The displayed record isn't modified: it is updated when the response arrives. If `record` is itself such a copy, its
 * unsaved changes also count as changes in the new copy.
 */
export function copyToEdit<T extends Sendable>(record: T): T {
  // create the body before cloning, because `prepareData` may create parts of the record lazily
  const body = bodyOf(record);
  const copy = deepClone(record);
  originalBodies.set(copy, () => originalBodyOf(record) ?? body);
  return copy;
}

/** Returns the request body without the user's changes, or undefined if the entity wasn't made by `copyToEdit`. */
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
 * Returns the request body as a deep copy, because the entity can change while the request waits. Keeps keys with the
 * value `undefined`, because a save sends only the keys of this body. If such a key were missing, the save would delete
 * a value that another user has set for it.
 */
export function bodyOf(entity?: Sendable): unknown {
  return deepClone(entity?.prepareData?.() ?? entity ?? {});
}
