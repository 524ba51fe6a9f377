/** Base of all models that are built from a response. */
export abstract class EntityBase {
  id = '';

  abstract getName(): string;

  getId() {
    return this.id;
  }

  toString() {
    return this.getName();
  }
}
