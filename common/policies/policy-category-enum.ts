import { EnumBase } from '@common/core/enum-base';

export class PolicyCategoryEnum extends EnumBase {
  static readonly members: PolicyCategoryEnum[] = [];
  static readonly SITE = this.addMember({ id: 'site', str: 'policy-category-enum.SITE.str', icon: 'qv-site', sortRank: 0 });
  static readonly CLIENTS = this.addMember({ id: 'clients', str: 'policy-category-enum.CLIENTS.str', icon: 'qv-client', sortRank: 1 });
  static readonly NETWORKS = this.addMember({ id: 'networks', str: 'policy-category-enum.NETWORKS.str', icon: 'qv-network', sortRank: 2 });
  static readonly APPLICATIONS = this.addMember({ id: 'applications', str: 'policy-category-enum.APPLICATIONS.str', icon: 'qv-applications', sortRank: 3 });
}
