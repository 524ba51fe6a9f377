import { deepClone, deepEqual } from '@common/core/records';

/** What can be sent: itself, or what it prepares. */
export interface Sendable {
  id?: string;
  prepareData?: () => unknown;
}

/** What each copy would have sent before a person changed it. For a copy of a copy that changes once the first one is saved. */
const originalBodies = new WeakMap<Sendable, () => unknown>();

/**
 * A copy for a person to change. Its repository sends the record as the service holds it by then, with only this person's
 * changes laid on it:
 *
 *     const copy = copyToEdit(device);
 *     copy.config.name = name;
 *     this.inventoryDatasource.typedUpdate(copy).subscribe(...);
 *
 * The record that is shown is never written to: it changes with the answer. A copy of a copy takes its changes along.
 */
export function copyToEdit<T extends Sendable>(record: T): T {
  // first of all: a record may make its parts when they are asked for
  const body = bodyOf(record);
  const copy = deepClone(record);
  originalBodies.set(copy, () => originalBodyOf(record) ?? body);
  return copy;
}

/** Nothing for what is no copy, and is sent as it is. */
export function originalBodyOf(entity?: Sendable): unknown {
  return entity && originalBodies.get(entity)?.();
}

/** Whether there is anything on a copy to be saved. */
export function isChanged(copy: Sendable) {
  return !deepEqual(bodyOf(copy), originalBodyOf(copy));
}

/** What is changed from now on counts as changed. */
export function markAsSaved(copy: Sendable, body: unknown) {
  originalBodies.set(copy, () => body);
}

/**
 * What is sent. It shares nothing with the entity, which can change while it waits. A key without value stays: somebody else may
 * give it one meanwhile, which would be taken back if it weren't sent.
 */
export function bodyOf(entity?: Sendable): unknown {
  return deepClone(entity?.prepareData?.() ?? entity ?? {});
}
