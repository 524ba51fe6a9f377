/** The signed-in user's permissions for a site or a domain, even if the site or domain isn't selected. */
export class EntityPermissions {
  private readonly names: ReadonlySet<string>;

  constructor(names?: readonly string[]) {
    this.names = new Set(names);
  }

  hasPermission(name: string) {
    return this.names.has(name);
  }
}
