/** The signed-in user's permissions for an entity, which need not be the selected one. */
export class EntityPermissions {
  private readonly names: ReadonlySet<string>;

  constructor(names?: readonly string[]) {
    this.names = new Set(names);
  }

  hasPermission(name: string) {
    return this.names.has(name);
  }
}
