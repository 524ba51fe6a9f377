import { deepEqual } from './records';

/** Base of the settings that a person edits on a copy: they have changed when another body would be sent. */
export abstract class ConfigRecordBase {
  abstract prepareData(): object;

  isEqual(other: ConfigRecordBase) {
    return deepEqual(this.prepareData(), other.prepareData());
  }

  /** Values that are objects count as changed unless they are the same ones. */
  shallowEqual(other: ConfigRecordBase) {
    const [own, others] = [this.prepareData(), other.prepareData()].map(
      body => new Map<string, unknown>(Object.entries(body)),
    );
    return own.size === others.size && [...own].every(([key, value]) => others.has(key) && others.get(key) === value);
  }
}
