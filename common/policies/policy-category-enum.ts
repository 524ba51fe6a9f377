import { EnumBase } from '@common/core/enum-base';

export class PolicyCategoryEnum extends EnumBase {
  static readonly members: PolicyCategoryEnum[] = [];
  static readonly SITE = this.addRanked({ id: 'site', str: 'policy-category-enum.SITE.str', icon: 'qv-site' });
  static readonly CLIENTS = this.addRanked({
    id: 'clients',
    str: 'policy-category-enum.CLIENTS.str',
    icon: 'qv-client',
  });
  static readonly NETWORKS = this.addRanked({
    id: 'networks',
    str: 'policy-category-enum.NETWORKS.str',
    icon: 'qv-network',
  });
  static readonly APPLICATIONS = this.addRanked({
    id: 'applications',
    str: 'policy-category-enum.APPLICATIONS.str',
    icon: 'qv-applications',
  });
}
