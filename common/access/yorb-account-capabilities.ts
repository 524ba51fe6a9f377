import { ApiYorbCapability } from '@common/wire/access';

/** Features that the service offers to a managing organisation. */
export class YorbAccountCapabilities {
  private readonly names: ReadonlySet<string>;

  constructor(names?: readonly string[]) {
    this.names = new Set(names);
  }

  hasCapability(name: string) {
    return this.names.has(name);
  }

  get hasSiteTemplatesCapability() {
    return this.hasCapability(ApiYorbCapability.SiteTemplates);
  }
}
