/** Base of every model that is built from a reply. */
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
