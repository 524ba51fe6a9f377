import { deepClone, deepEqual } from '@common/core/records';

/** An object that repositories can send. The request body is the result of `prepareData`, or else the object itself. */
export interface Sendable {
  id?: string;
  prepareData?: () => unknown;
}

/**
 * For each copy, a function that returns its baseline: the request body before the user's changes. A copy of a copy
 * uses the baseline of the first copy, which changes when the first copy is saved. Therefore this map stores functions
 * instead of the baselines.
 */
const originalBodies = new WeakMap<Sendable, () => unknown>();

/**
 * Returns a copy for the user to edit. Its repository merges only the user's changes into the current server record:
 *
 *     const copy = copyToEdit(device);
 *     copy.config.name = name;
 *     this.inventoryDatasource.typedUpdate(copy).subscribe(...);
 *
 * The displayed record isn't modified: it is updated when the response arrives. A copy of a copy contains the changes
 * made so far.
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
 * value `undefined`: a save sends only the keys of this body, and other users may have set values for them.
 */
export function bodyOf(entity?: Sendable): unknown {
  return deepClone(entity?.prepareData?.() ?? entity ?? {});
}
