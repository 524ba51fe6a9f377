import { deepEqual } from './records';

/** Base of settings that the user edits in a copy. Two records are equal if they produce the same request body. */
export abstract class ConfigRecordBase {
  abstract prepareData(): object;

  isEqual(other: ConfigRecordBase) {
    return deepEqual(this.prepareData(), other.prepareData());
  }

  /** Compares only the top level: nested objects are equal only if they are the same instance. */
  shallowEqual(other: ConfigRecordBase) {
    const [own, others] = [this.prepareData(), other.prepareData()].map(
      body => new Map<string, unknown>(Object.entries(body)),
    );
    return own.size === others.size && [...own].every(([key, value]) => others.has(key) && others.get(key) === value);
  }
}
